// Where something lies on the web, and how it is asked.
#pragma once

#include <string>
#include <string_view>

enum class HttpMethod { head, get, post, put, erase };
std::string_view method_name(HttpMethod method); // "DELETE" for erase

std::string uri_encoded(std::string_view text); // a player's name as a piece of a path or a value in a query
std::string path_of(std::string_view address);  // with its query

// The host in "https://host:port/path". Empty when anything else stands there: in "localhost:80@evil.example" the
// host is not the one that one reads first.
std::string_view host_of(std::string_view address);
bool is_on_this_machine(std::string_view address);
bool is_for_trying_out(std::string_view address); // there, or under a name that nobody can own
