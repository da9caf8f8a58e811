using Zorvik.Network;

namespace Zorvik.Servers;

// How players come in. Their token says which duel is theirs, and who they are in it.
public sealed partial class DuelService
{
    /// <inheritdoc cref="DuelRoom.Join"/>
    internal int? Join(string token, IDuelConnection connection, int received = 0) =>
        _tokens.TryGetValue(token, out (DuelRoom Room, int PeerId) door) ? door.Room.Join(door.PeerId, connection, received) : null;

    /// <inheritdoc cref="DuelRoom.Leave"/>
    internal void Leave(string token, IDuelConnection connection, bool isBroken = false)
    {
        if (_tokens.TryGetValue(token, out (DuelRoom Room, int PeerId) door)) door.Room.Leave(door.PeerId, connection, isBroken, _time.GetUtcNow());
    }

    internal void Receive(string token, IDuelConnection connection, ReadOnlyMemory<byte> packet)
    {
        if (!_tokens.TryGetValue(token, out (DuelRoom Room, int PeerId) door)) return;
        try
        {
            door.Room.Receive(door.PeerId, connection, packet, _time.GetUtcNow());
        }
        catch (Exception error)
        {
            // A full disk, for example. It isn't the sender's fault, and what couldn't be kept is tried once more at the next tick.
            Failed?.Invoke(error);
        }
    }
}
