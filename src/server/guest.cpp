/*
 * Frames a message once in each form, plain or packed, at first need, so one parcel can serve many
 * guests.
 */
#include "server/guest.h"

#include "net/packed.h"

std::string const& Parcel::frame(bool is_packed)
{
    std::string& frame = is_packed ? packed_frame_ : plain_frame_;
    if (frame.empty())
        frame = is_packed ? socket_frame(FrameKind::binary, packed(text_)) : socket_frame(FrameKind::text, text_);
    return frame;
}

Guest::Guest(std::unique_ptr<FramedSocket> its_socket) : socket{std::move(its_socket)} {}
