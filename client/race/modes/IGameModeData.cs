using Zorvik.Graphics;

/// <summary>Describes what a mode does after its start, for example which race to run or which menu to open.</summary>
public interface IGameModeData : IDeletable
{
    /// <summary>Returns how many players share the screen.</summary>
    MultiPlayerMode GetMultiPlayerMode();
}
