using Zorvik.Kivo.Player;

namespace Zorvik.Kivo.ResearchAndDevelopment;

public static class RnDHelpers
{
    /// <summary>The research of the player at this device; null while there is none.</summary>
    public static IRnDProfile? GetRnDProfile() => (GameManager.TryGetInstance?.PlayerProfile as KivoPlayerProfile)?.RndProfile;
}
