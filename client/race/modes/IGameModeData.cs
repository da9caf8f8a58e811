using Zorvik.Graphics;

/// <summary>What a mode is asked to do, handed over when it is pushed: a race to run, a menu to open.</summary>
public interface IGameModeData : IDeletable
{
    /// <summary>How many players share the screen.</summary>
    MultiPlayerMode GetMultiPlayerMode();
}
