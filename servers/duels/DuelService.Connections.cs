using Zorvik.Network;

namespace Zorvik.Servers;

// Connects players. Their token identifies the duel and the player.
public sealed partial class DuelService
{
    /// <inheritdoc cref="DuelRoom.Join"/>
    internal int? Join(string token, IDuelConnection connection, int received = 0) =>
        _tokens.TryGetValue(token, out (DuelRoom Room, int PeerId) door) ? door.Room.Join(door.PeerId, connection, received) : null;

    /// <inheritdoc cref="DuelRoom.Leave"/>
    internal void Leave(string token, IDuelConnection connection, bool isBroken = false)
    {
        if (_tokens.TryGetValue(token, out (DuelRoom Room, int PeerId) door))
            door.Room.Leave(door.PeerId, connection, isBroken, _time.GetUtcNow());
    }

    internal void Receive(string token, IDuelConnection connection, ReadOnlyMemory<byte> packet)
    {
        if (!_tokens.TryGetValue(token, out (DuelRoom Room, int PeerId) door))
            return;
        try
        {
            door.Room.Receive(door.PeerId, connection, packet, _time.GetUtcNow());
        }
        catch (Exception error)
        {
            // Some packets cause results or rewards to be stored. If that fails, for example because the disk is full, the player stays connected.
            Failed?.Invoke(error);
        }
    }
}
