/*
 * Chooses the language once a connection is accepted, and handles the start and end of the
 * manager's life. On the first frame it subscribes to the initializer's connection event, or goes
 * straight ahead if there is no game manager. OnConnectionEstablished then lists the languages,
 * detects one, stores its code in the profile and notifies the listeners.
 */
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Network;

namespace Zorvik.Localization;

// Selects the language when the player is known.
public sealed partial class LanguageManager
{
    private const int CodeLength = 3;

    private static IInitializerGameContext? Initializer => GameManager.TryGetInstance?.GetGameContext<IInitializerGameContext>();

    /// <summary>Returns the sorted codes of the languages that have files, or null without a file manager.</summary>
    public static List<string>? RetrieveAvailableLanguages()
    {
        if (FileManager.TryGetInstance is not { } files)
            return null;
        // The code is the end of the file name: "texts_fra" gives "fra", and a name shorter than
        // three characters is kept whole.
        List<string> codes = files
            .GetVersionedFilesNameFromCategory(IFileCategory.Localization, false)
            .Select(static name => name[^Math.Min(CodeLength, name.Length)..])
            .ToList();
        Logger.Log(nameof(LanguageManager), $"Loading available languages, found {codes.Count} files : {string.Join(", ", codes)}");
        codes.Sort();
        return codes;
    }

    public void OnConnectionEstablished(IPlayerProfile? playerProfile, bool isSigned)
    {
        // Without offline mode, an unsigned connection changes nothing and leaves the handler
        // subscribed, so a later signed one can still select the language.
        if (!isSigned && !(INetworkManager.HasInstance && INetworkManager.Instance.AllowOfflineMode))
            return;
        _availableLanguages = [.. RetrieveAvailableLanguages() ?? []];
        AutoDetectLanguage();
        if (Initializer is { } initializer)
            initializer.ConnectionHandler -= OnConnectionEstablished;
        if (playerProfile is not null)
            playerProfile.Language = SelectedLanguageCode;
        _managerCreatedEvent.Alive?.Invoke();
        // Dropping the listeners keeps a second call from notifying them again.
        _managerCreatedEvent = default;
    }

    protected override void OnFirstFrame()
    {
        if (Initializer is { } initializer)
            initializer.ConnectionHandler += OnConnectionEstablished;
        else if (!GameManager.HasInstance)
            OnConnectionEstablished(null, isSigned: true);
        if (_catalog == null)
        {
            Logger.LogWarning(
                nameof(LanguageManager),
                "You haven't selected a localization catalog in the language manager. Localized texts won't work."
            );
        }
    }

    protected override void OnDestroy()
    {
        // Needed if the manager is destroyed while still waiting for a connection. Otherwise it
        // removes nothing.
        if (Initializer is { } initializer)
            initializer.ConnectionHandler -= OnConnectionEstablished;
        _managerDestroyedEvent.Alive?.Invoke();
        base.OnDestroy();
    }
}
