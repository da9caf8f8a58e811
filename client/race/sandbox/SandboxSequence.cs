/*
 * Holds the containers of a sandbox run and looks up sessions by two indices, first the container,
 * then the session within it. Lookups report a bad index by their result instead of throwing.
 */
namespace Zorvik.Race.Sandbox;

/// <summary>Sessions in the order in which they are driven.</summary>
public sealed class SandboxSequence : DataAsset
{
    [Authored]
    internal ISandboxSessionsContainer[] _sessionsContainers = [];

    public bool IsEmpty => _sessionsContainers.Length == 0;
    public int SessionsContainersCount => _sessionsContainers.Length;

    public int GetSessionsCount(int containerIndex) =>
        TryGetSessionsContainer(containerIndex, out var container) ? container!.SessionsCount : 0;

    public bool TryGetSessionsContainer(int containerIndex, out ISandboxSessionsContainer? container)
    {
        // Gives null for a negative index, one past the end or an empty slot.
        container = _sessionsContainers.ElementAtOrDefault(containerIndex);
        return container is not null;
    }

    public bool TryGetSession(int containerIndex, int sessionIndex, out ISandboxSessionsContainer? container, out SandboxSession? session)
    {
        session = null;
        if (TryGetSessionsContainer(containerIndex, out container) && container!.TryGetSession(sessionIndex, out session))
            return true;
        // Clears a container that exists but lacks the session, so that callers don't get one
        // without the other.
        container = null;
        return false;
    }
}
