PRAGMA foreign_keys=OFF;
BEGIN TRANSACTION;
CREATE TABLE player_secrets (player TEXT, hash TEXT, PRIMARY KEY (player, hash)) WITHOUT ROWID;
INSERT INTO player_secrets VALUES('00000000-0000-4000-8000-000000000001','a0fab1377f49a759b57f63318262ebe89fabfc990e8e93ceac2984561482b9d4');
INSERT INTO player_secrets VALUES('00000000-0000-4000-8000-000000000002','52b6419d27bd7f547cee3b92f8c17a908b8a49601ecbec161e5030de1dfe9e0a');
CREATE TABLE answers (
           player TEXT, key TEXT, body TEXT NOT NULL, at INTEGER NOT NULL, PRIMARY KEY (player, key)) WITHOUT ROWID;
INSERT INTO answers VALUES('00000000-0000-4000-8000-000000000001','11111111111111111111111111111111','{"shards":1,"days":1}',1798761890);
CREATE TABLE players (
           id TEXT PRIMARY KEY, token TEXT NOT NULL UNIQUE, name TEXT NOT NULL, name_key TEXT NOT NULL,
           healer_class TEXT NOT NULL, healer_level INTEGER NOT NULL, seen_at INTEGER NOT NULL,
           ascensions INTEGER, waves INTEGER, best_wave INTEGER, reached_at INTEGER, shown TEXT) WITHOUT ROWID;
INSERT INTO players VALUES('00000000-0000-4000-8000-000000000001','74f56efba6c7eb8f','Zoé','zoé','priest',24,1798761890,2,900,84,1798588800,'{"title":"","profile":{"spec":"light"},"stats":{"kills":7}}');
INSERT INTO players VALUES('00000000-0000-4000-8000-000000000002','33d86e4b0f05cf71','Ali','ali','druid',21,1798675390,1,400,60,1798588860,'{"title":"","profile":{},"stats":{}}');
CREATE TABLE guilds (
           id INTEGER PRIMARY KEY AUTOINCREMENT, name TEXT NOT NULL, name_key TEXT NOT NULL UNIQUE, code TEXT UNIQUE,
           open INTEGER NOT NULL DEFAULT 1, blasons INTEGER NOT NULL DEFAULT 0);
INSERT INTO guilds VALUES(1,'Les Veilleurs','les veilleurs','ACXYJF',1,10);
CREATE TABLE members (
           id INTEGER PRIMARY KEY, player TEXT NOT NULL UNIQUE REFERENCES players,
           guild INTEGER NOT NULL REFERENCES guilds ON DELETE CASCADE, role TEXT NOT NULL, joined_on TEXT NOT NULL);
INSERT INTO members VALUES(1,'00000000-0000-4000-8000-000000000001',1,'leader','2026-12-30');
INSERT INTO members VALUES(2,'00000000-0000-4000-8000-000000000002',1,'member','2026-12-30');
CREATE TABLE partings (
           player TEXT, guild INTEGER, at INTEGER NOT NULL, excluded INTEGER NOT NULL, PRIMARY KEY (player, guild)) WITHOUT ROWID;
CREATE TABLE fighters (
           guild INTEGER REFERENCES guilds ON DELETE CASCADE, slot INTEGER, class TEXT NOT NULL, level INTEGER NOT NULL DEFAULT 1,
           points INTEGER NOT NULL DEFAULT 0, changed_at INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (guild, slot)) WITHOUT ROWID;
INSERT INTO fighters VALUES(1,1,'rempart',2,0,0);
INSERT INTO fighters VALUES(1,2,'sentinelle',1,0,0);
INSERT INTO fighters VALUES(1,3,'duelliste',1,0,0);
INSERT INTO fighters VALUES(1,4,'arbaletrier',1,0,0);
CREATE TABLE checkins (
           player TEXT, day TEXT, guild INTEGER NOT NULL, slot INTEGER NOT NULL, paid INTEGER NOT NULL DEFAULT 0,
           PRIMARY KEY (player, day)) WITHOUT ROWID;
INSERT INTO checkins VALUES('00000000-0000-4000-8000-000000000001','2026-12-31',1,1,1);
CREATE TABLE full_days (guild INTEGER, day TEXT, PRIMARY KEY (guild, day)) WITHOUT ROWID;
CREATE TABLE objectives (
           guild INTEGER, week INTEGER, goal INTEGER NOT NULL, paid INTEGER NOT NULL DEFAULT 0,
           PRIMARY KEY (guild, week)) WITHOUT ROWID;
INSERT INTO objectives VALUES(1,2974,500,0);
CREATE TABLE efforts (
           guild INTEGER, week INTEGER, player TEXT, waves INTEGER NOT NULL, claimed INTEGER NOT NULL DEFAULT 0,
           PRIMARY KEY (guild, week, player)) WITHOUT ROWID;
INSERT INTO efforts VALUES(1,2974,'00000000-0000-4000-8000-000000000002',300,0);
CREATE TABLE buffs (
           guild INTEGER REFERENCES guilds ON DELETE CASCADE, kind TEXT, ends_at INTEGER NOT NULL,
           PRIMARY KEY (guild, kind)) WITHOUT ROWID;
CREATE TABLE upgrades (
           guild INTEGER REFERENCES guilds ON DELETE CASCADE, track TEXT, level INTEGER NOT NULL,
           PRIMARY KEY (guild, track)) WITHOUT ROWID;
CREATE TABLE raids (
           id INTEGER PRIMARY KEY AUTOINCREMENT, guild INTEGER NOT NULL REFERENCES guilds ON DELETE CASCADE,
           level INTEGER NOT NULL, base INTEGER NOT NULL, opened_at INTEGER NOT NULL, started_at INTEGER,
           present TEXT NOT NULL DEFAULT '{}', present_at INTEGER NOT NULL DEFAULT 0, finished_at INTEGER, fought_at INTEGER,
           won INTEGER, held INTEGER, seconds REAL, monster_left REAL, blasons INTEGER NOT NULL DEFAULT 0);
INSERT INTO raids VALUES(1,1,1,1,1798675390,1798675390,'{"raid":"1","guild":"1","players":["Zoé"],"started":true}',1798675390,1798675490,1798675395,1,0,95.0,0.0,10);
INSERT INTO raids VALUES(2,1,2,1,1798675490,NULL,'{}',0,NULL,NULL,NULL,NULL,NULL,NULL,0);
CREATE TABLE raid_healers (
           raid INTEGER REFERENCES raids ON DELETE CASCADE, player TEXT, asked_at INTEGER NOT NULL DEFAULT 0,
           inside INTEGER NOT NULL DEFAULT 0, healing REAL, PRIMARY KEY (raid, player)) WITHOUT ROWID;
INSERT INTO raid_healers VALUES(1,'00000000-0000-4000-8000-000000000001',1798675390,1,5100.0);
CREATE TABLE chat_bans (
           player TEXT PRIMARY KEY, kind TEXT NOT NULL CHECK (kind IN ('muted', 'banned')), until INTEGER NOT NULL) WITHOUT ROWID;
CREATE TABLE chat_reports (id INTEGER PRIMARY KEY, report TEXT NOT NULL, at INTEGER NOT NULL);
CREATE TABLE friendships (
           asker TEXT NOT NULL REFERENCES players, asked TEXT NOT NULL REFERENCES players, asked_at INTEGER NOT NULL,
           friends_since INTEGER, PRIMARY KEY (asker, asked)) WITHOUT ROWID;
INSERT INTO friendships VALUES('00000000-0000-4000-8000-000000000001','00000000-0000-4000-8000-000000000002',1798588860,1798588860);
CREATE TABLE gifts (
           id INTEGER PRIMARY KEY, giver TEXT NOT NULL, receiver TEXT NOT NULL, day INTEGER NOT NULL, claimed_on INTEGER,
           UNIQUE (giver, receiver, day));
INSERT INTO gifts VALUES(1,'00000000-0000-4000-8000-000000000002','00000000-0000-4000-8000-000000000001',20817,NULL);
CREATE TABLE duos (
           id INTEGER PRIMARY KEY AUTOINCREMENT, host TEXT NOT NULL REFERENCES players, guest TEXT NOT NULL REFERENCES players,
           day INTEGER NOT NULL, created_at INTEGER NOT NULL, finished_at INTEGER, seconds REAL, stage INTEGER);
INSERT INTO duos VALUES(1,'00000000-0000-4000-8000-000000000001','00000000-0000-4000-8000-000000000002',20817,1798588860,1798588990,125.0,3);
CREATE TABLE duo_players (
           player TEXT PRIMARY KEY, streak INTEGER NOT NULL, last_day INTEGER NOT NULL, forgiven_week INTEGER NOT NULL,
           pearls_due INTEGER NOT NULL DEFAULT 0, shards_due INTEGER NOT NULL DEFAULT 0) WITHOUT ROWID;
INSERT INTO duo_players VALUES('00000000-0000-4000-8000-000000000001',1,20817,0,5,0);
INSERT INTO duo_players VALUES('00000000-0000-4000-8000-000000000002',1,20817,0,5,0);
CREATE TABLE duo_bonds (
           one TEXT, other TEXT, points INTEGER NOT NULL, PRIMARY KEY (one, other)) WITHOUT ROWID;
INSERT INTO duo_bonds VALUES('00000000-0000-4000-8000-000000000001','00000000-0000-4000-8000-000000000002',1);
CREATE TABLE duo_loots (
           player TEXT, day INTEGER, friend TEXT, PRIMARY KEY (player, day, friend)) WITHOUT ROWID;
INSERT INTO duo_loots VALUES('00000000-0000-4000-8000-000000000001',20817,'00000000-0000-4000-8000-000000000002');
INSERT INTO duo_loots VALUES('00000000-0000-4000-8000-000000000002',20817,'00000000-0000-4000-8000-000000000001');
CREATE TABLE scores (
           board TEXT, period TEXT, player TEXT REFERENCES players, healer_class TEXT, score INTEGER NOT NULL,
           detail INTEGER NOT NULL, level INTEGER NOT NULL, healer_level INTEGER NOT NULL, status TEXT NOT NULL DEFAULT '',
           at INTEGER NOT NULL, PRIMARY KEY (board, period, player, healer_class)) WITHOUT ROWID;
INSERT INTO scores VALUES('deck','W2974','00000000-0000-4000-8000-000000000001','priest',9,80,0,24,'done',1798588860);
CREATE TABLE erased (
           player TEXT PRIMARY KEY, name TEXT NOT NULL, at INTEGER NOT NULL) WITHOUT ROWID;
CREATE TABLE accounts (code TEXT PRIMARY KEY, device TEXT NOT NULL) WITHOUT ROWID;
INSERT INTO accounts VALUES('WSFHH88M8UWS','bbbbbbbbbbbbbbbbbbbbbbbbbbbbbbbb');
CREATE TABLE saves (
           code TEXT NOT NULL REFERENCES accounts, slot INTEGER NOT NULL, revision INTEGER NOT NULL,
           save TEXT NOT NULL, saved_at INTEGER NOT NULL, restored INTEGER NOT NULL, device TEXT NOT NULL,
           player TEXT NOT NULL,
           PRIMARY KEY (code, slot, revision));
INSERT INTO saves VALUES('WSFHH88M8UWS',1,2,'{"player_id":"00000000-0000-4000-8000-000000000001","gold":1}',1798588860,0,'bbbbbbbbbbbbbbbbbbbbbbbbbbbbbbbb','00000000-0000-4000-8000-000000000001');
CREATE TABLE letters (
           id INTEGER PRIMARY KEY AUTOINCREMENT, player TEXT NOT NULL, sent_at INTEGER NOT NULL DEFAULT 0,
           levels INTEGER NOT NULL DEFAULT 0, waves INTEGER NOT NULL DEFAULT 0, ascensions INTEGER NOT NULL DEFAULT 0,
           shards INTEGER NOT NULL DEFAULT 0, pearls INTEGER NOT NULL DEFAULT 0, note TEXT NOT NULL DEFAULT '',
           texts TEXT NOT NULL DEFAULT '{}', given_at INTEGER);
CREATE TABLE reports (
           id INTEGER PRIMARY KEY, kind TEXT NOT NULL, player TEXT NOT NULL, at INTEGER NOT NULL, report TEXT NOT NULL);
INSERT INTO reports VALUES(1,'problem','00000000-0000-4000-8000-000000000001',1798761890,'{"message":"?"}');
CREATE TABLE push_tokens (
           token TEXT PRIMARY KEY, player TEXT NOT NULL, locale TEXT NOT NULL, at INTEGER NOT NULL) WITHOUT ROWID;
DELETE FROM sqlite_sequence;
INSERT INTO sqlite_sequence VALUES('guilds',1);
INSERT INTO sqlite_sequence VALUES('duos',1);
INSERT INTO sqlite_sequence VALUES('raids',2);
CREATE INDEX players_by_name ON players (name_key);
CREATE INDEX players_by_progress ON players (ascensions DESC, waves DESC, id);
CREATE INDEX members_by_guild ON members (guild);
CREATE INDEX checkins_by_guild ON checkins (guild, day);
CREATE INDEX efforts_by_player ON efforts (player, week);
CREATE INDEX raids_by_guild ON raids (guild, id);
CREATE INDEX raids_by_time ON raids (fought_at);
CREATE INDEX friendships_by_asked ON friendships (asked);
CREATE INDEX gifts_by_receiver ON gifts (receiver, claimed_on);
CREATE INDEX duos_by_host ON duos (host, id);
CREATE INDEX duos_by_guest ON duos (guest, id);
CREATE INDEX duos_by_day ON duos (day);
CREATE INDEX letters_by_player ON letters (player, given_at);
CREATE INDEX reports_by_player ON reports (player, kind, at);
COMMIT;
PRAGMA user_version=1296062538;
