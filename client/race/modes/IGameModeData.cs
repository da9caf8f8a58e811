using Zorvik.Graphics;

/// <summary>The request with which a mode is started, for example a race to run or a menu to open.</summary>
public interface IGameModeData : IDeletable
{
    /// <summary>Returns how many players share the screen.</summary>
    MultiPlayerMode GetMultiPlayerMode();
}
