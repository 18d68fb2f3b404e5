PRAGMA foreign_keys=OFF;
BEGIN TRANSACTION;
CREATE TABLE player_secrets (player TEXT, hash TEXT, PRIMARY KEY (player, hash)) WITHOUT ROWID;
INSERT INTO player_secrets VALUES('00000000-0000-4000-8000-000000000001','a0fab1377f49a759b57f63318262ebe89fabfc990e8e93ceac2984561482b9d4');
INSERT INTO player_secrets VALUES('00000000-0000-4000-8000-000000000002','52b6419d27bd7f547cee3b92f8c17a908b8a49601ecbec161e5030de1dfe9e0a');
CREATE TABLE players (
           id TEXT PRIMARY KEY, token TEXT NOT NULL UNIQUE, name TEXT NOT NULL, name_key TEXT NOT NULL,
           healer_class TEXT NOT NULL, healer_level INTEGER NOT NULL, seen_at INTEGER NOT NULL,
           ascensions INTEGER, waves INTEGER, best_wave INTEGER) WITHOUT ROWID;
INSERT INTO players VALUES('00000000-0000-4000-8000-000000000001','74f56efba6c7eb8f','Zoé','zoé','priest',24,1798761890,2,900,84);
INSERT INTO players VALUES('00000000-0000-4000-8000-000000000002','33d86e4b0f05cf71','Ali','ali','druid',21,1798588860,1,400,60);
CREATE TABLE guilds (
           id INTEGER PRIMARY KEY AUTOINCREMENT, name TEXT NOT NULL, name_key TEXT NOT NULL UNIQUE);
INSERT INTO guilds VALUES(1,'Les Veilleurs','les veilleurs');
CREATE TABLE members (
           id INTEGER PRIMARY KEY, player TEXT NOT NULL UNIQUE REFERENCES players, guild INTEGER NOT NULL REFERENCES guilds,
           role TEXT NOT NULL);
INSERT INTO members VALUES(1,'00000000-0000-4000-8000-000000000001',1,'leader');
INSERT INTO members VALUES(2,'00000000-0000-4000-8000-000000000002',1,'member');
CREATE TABLE fighters (
           guild INTEGER NOT NULL REFERENCES guilds, slot INTEGER NOT NULL, class TEXT NOT NULL, level INTEGER NOT NULL,
           PRIMARY KEY (guild, slot)) WITHOUT ROWID;
INSERT INTO fighters VALUES(1,1,'rempart',1);
INSERT INTO fighters VALUES(1,2,'sentinelle',1);
INSERT INTO fighters VALUES(1,3,'duelliste',1);
INSERT INTO fighters VALUES(1,4,'arbaletrier',1);
CREATE TABLE raids (
           id INTEGER PRIMARY KEY AUTOINCREMENT, guild INTEGER NOT NULL REFERENCES guilds, level INTEGER NOT NULL,
           opened_at INTEGER NOT NULL, started INTEGER NOT NULL DEFAULT 0, present TEXT NOT NULL DEFAULT '{}', result TEXT);
INSERT INTO raids VALUES(1,1,1,1798675390,1,'{"raid":"1","guild":"1","players":["Zoé"],"started":true}','{"won":true,"held":false,"seconds":95,"monster_left":0,"damage":{},"healing":{"00000000-0000-4000-8000-000000000001":5100},"fighters_alive":0}');
INSERT INTO raids VALUES(2,1,1,1798675490,0,'{}',NULL);
DELETE FROM sqlite_sequence;
INSERT INTO sqlite_sequence VALUES('guilds',1);
INSERT INTO sqlite_sequence VALUES('raids',2);
CREATE INDEX players_by_progress ON players (ascensions DESC, waves DESC, id);
CREATE INDEX members_by_guild ON members (guild);
CREATE INDEX raids_by_guild ON raids (guild, id);
COMMIT;
PRAGMA user_version=1670844530;
