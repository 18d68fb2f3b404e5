#!/usr/bin/env python3
"""Shows a folder to browsers on this machine: serve.py FOLDER [PORT]"""
import contextlib
import functools
import http.server
import sys


class Handler(http.server.SimpleHTTPRequestHandler):
    extensions_map = http.server.SimpleHTTPRequestHandler.extensions_map | {".wasm": "application/wasm"}
    protocol_version = "HTTP/1.1"

    def handle(self):
        with contextlib.suppress(ConnectionError):  # a page that was left meanwhile
            super().handle()

    def log_request(self, code="-", size="-"):
        pass

    def log_error(self, *_):
        print("missing:", self.requestline, file=sys.stderr)  # nothing else is worth a line


def main(folder, port="0"):
    server = http.server.ThreadingHTTPServer(("127.0.0.1", int(port)), functools.partial(Handler, directory=folder))
    print(f"http://127.0.0.1:{server.server_port}/", flush=True)
    server.serve_forever()


if __name__ == "__main__":
    try:
        main(*sys.argv[1:])
    except KeyboardInterrupt:
        pass
