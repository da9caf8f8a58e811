using Zorvik.Common.Player;
using Zorvik.Kivo.Player;

namespace Zorvik.GameManagement;

/// <summary>Owns the player's profile and signs it in.</summary>
public class IPlayerProfileGameContext(GameManager gameManager) : IGameContext(gameManager)
{
    /// <summary>The same object for the life of the process.</summary>
    public IPlayerProfile PlayerProfile { get; internal set; } = new KivoPlayerProfile();
}
