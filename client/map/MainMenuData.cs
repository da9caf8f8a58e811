using Zorvik.Graphics;

/// <summary>What the main menu is to open with.</summary>
public sealed class MainMenuData : IGameModeData
{
    public MultiPlayerMode GetMultiPlayerMode() => MultiPlayerMode.SinglePlayer;

    public void Delete()
    {
    }
}
