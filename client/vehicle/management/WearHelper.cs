using GameSettings;

/// <summary>How worn cars are.</summary>
public static class WearHelper
{
    private const int MaxWearWithoutSettings = 100;

    /// <summary>Of a new car.</summary>
    public static int MAX_WEAR =>
        DatabaseManager.TryGetInstance?.GetCatalog<GameSettingsCatalog>()?.Description?.WearSettings.MaxWear ?? MaxWearWithoutSettings;
}
