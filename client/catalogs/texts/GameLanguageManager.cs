using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Network;

namespace Zorvik.Localization;

/// <summary>Finds the languages among the game's files, and selects the player's language when the player is known.</summary>
public sealed class GameLanguageManager : LanguageManager
{
    private const int CodeLength = 3;

    private static IInitializerGameContext? Initializer => GameManager.TryGetInstance?.GetGameContext<IInitializerGameContext>();
    private static LocalizationCatalog? Catalog => DatabaseManager.TryGetInstance?.Database.LocalizationCatalog;

    public void OnConnectionEstablished(IPlayerProfile? playerProfile, bool isSigned)
    {
        if (!isSigned && !(INetworkManager.HasInstance && INetworkManager.Instance.AllowOfflineMode))
            return;
        AutoDetectLanguage();
        if (Initializer is { } initializer)
            initializer.ConnectionHandler -= OnConnectionEstablished;
        if (playerProfile is not null)
            playerProfile.Language = SelectedLanguageCode;
    }

    protected override void OnFirstFrame()
    {
        if (Initializer is { } initializer)
            initializer.ConnectionHandler += OnConnectionEstablished;
        else if (!GameManager.HasInstance)
            OnConnectionEstablished(null, isSigned: true);
        if (Catalog == null)
            Logger.LogWarning(nameof(LanguageManager), "The database has no localization catalog. Localized texts won't work.");
    }

    protected override void OnDestroy()
    {
        if (Initializer is { } initializer)
            initializer.ConnectionHandler -= OnConnectionEstablished;
        base.OnDestroy();
    }

    /// <summary>Returns the languages that have files.</summary>
    protected override string[] FindLanguages()
    {
        if (FileManager.TryGetInstance is not { } files)
            return [];
        string[] codes =
        [
            .. files
                .GetVersionedFilesNameFromCategory(IFileCategory.Localization, false)
                .Select(static name => name[^Math.Min(CodeLength, name.Length)..])
                .Order(),
        ];
        Logger.Log(nameof(LanguageManager), $"Loading available languages, found {codes.Length} files : {string.Join(", ", codes)}");
        return codes;
    }

    protected override void LoadTexts(string languageCode) => Catalog?.LoadLanguage(languageCode);
}
