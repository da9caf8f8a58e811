namespace Zorvik.Race.Sandbox;

/// <summary>Races that developers put together for trying things out.</summary>
public abstract class ISandboxSessionsContainer : DataAsset;

[Storable]
public class SandboxSession
{
    [Authored] internal bool _enabled = true;

    public bool Enabled => _enabled;
}

/// <typeparam name="T">What a game adds to each of them.</typeparam>
public abstract class BaseSandboxSessionsContainer<T> : ISandboxSessionsContainer where T : SandboxSession
{
    [Authored] internal T[] _sessions = [];

    public T[] Sessions => _sessions;
    public int SessionsCount => _sessions.Length;

    public bool TryGetSession(int sessionIndex, out T? session)
    {
        session = (uint)sessionIndex < (uint)_sessions.Length ? _sessions[sessionIndex] : null;
        return session is not null;
    }

    /// <summary>The first that is enabled, from an index on; -1 when there is none.</summary>
    public bool TryGetNextEnabledSession(int fromSessionIndex, out T? session, out int sessionIndex)
    {
        sessionIndex = fromSessionIndex < _sessions.Length
            ? Array.FindIndex(_sessions, Math.Max(0, fromSessionIndex), static candidate => candidate.Enabled) : -1;
        return TryGetSession(sessionIndex, out session);
    }
}
