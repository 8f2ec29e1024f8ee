/*
 * The stages of a connection; NetManager reports a loss only while the state is Error.
 */
namespace kel.core;

public enum NetState
{
    None = 0,
    Connecting = 1,
    Connected = 2,
    Error = 3,
    Closed = 4,
}
