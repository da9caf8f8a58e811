using Zorvik.GameManagement;
using Zorvik.Kivo.Multiplayer;
using Zorvik.Kivo.Player;
using Zorvik.Network;

namespace Zorvik.Kivo.MainMenu.UI;

// Handles the events of the match maker, but only while the panel is open.
public sealed partial class MainMenuMatchMakerPanel
{
    public void InitMatchMakingEvents()
    {
        RemoveMatchMakingEvents();
        if (MatchMaker.TryGetInstance is not { } search)
        {
            Logger.LogError(nameof(MainMenuMatchMakerPanel), "No matchmaker found.");
            return;
        }
        search.OpponentSearchStart += OnOpponentSearchStart;
        search.SearchDurationUpdated += OnSearchDurationUpdated;
        search.OpponentFound += OnOpponentFound;
        search.ExtendSearch += OnExtendSearch;
        search.OpponentSearchTimeout += OnOpponentSearchTimeout;
        search.OpponentSearchError += OnOpponentSearchError;
        search.CancelSuccess += OnCancelSuccess;
        search.CancelFailed += OnCancelFailed;
    }

    public void RemoveMatchMakingEvents()
    {
        if (MatchMaker.TryGetInstance is not { } search)
            return;
        search.OpponentSearchStart -= OnOpponentSearchStart;
        search.SearchDurationUpdated -= OnSearchDurationUpdated;
        search.OpponentFound -= OnOpponentFound;
        search.ExtendSearch -= OnExtendSearch;
        search.OpponentSearchTimeout -= OnOpponentSearchTimeout;
        search.OpponentSearchError -= OnOpponentSearchError;
        search.CancelSuccess -= OnCancelSuccess;
        search.CancelFailed -= OnCancelFailed;
    }

    private void OnOpponentSearchStart() => SetupSearchingMode();

    private void OnSearchDurationUpdated(float duration) => _searchDuration = duration;

    private void OnExtendSearch() => ShowTextObject(_expandingOpponentSearchText);

    /// <summary>Shows the opponent. Disconnects if the player has cancelled in the meantime.</summary>
    private void OnOpponentFound()
    {
        if (_isMatchMakingStarted)
            SetupOpponentFoundMode(MatchMaker.Instance.OpponentProfile as KivoPublicPlayerProfile);
        else
            Disconnect(nameof(OnOpponentFound));
    }

    private void OnCancelSuccess() => GoHome();

    private void OnCancelFailed()
    {
        Logger.LogWarning(nameof(MainMenuMatchMakerPanel), "Matchmaking canceling failed.");
        GoHome();
    }

    private void OnOpponentSearchError()
    {
        GoHome();
        Disconnect(nameof(OnOpponentSearchError));
        RaiseError();
    }

    private void OnOpponentSearchTimeout()
    {
        Logger.LogWarning(nameof(MainMenuMatchMakerPanel), "Opponent search timeout reached (not supposed to happen => AI match)");
        GoHome();
        MatchMaker.Instance.MatchMakingTimeout();
    }

    /// <summary>Cleans up when another panel is shown.</summary>
    private void OnPanelChanged(MainMenuPanel panel)
    {
        if (ReferenceEquals(panel, this))
            return;
        if (ParentMenu is { } menu)
            menu.OnPanelChanged -= OnPanelChanged;
        RemoveMatchMakingEvents();
        _isMatchMakingStarted = false;
        _start?.Stop();
        BackButton.TryGetInstance?.Enable(true);
    }

    private void GoHome()
    {
        RemoveMatchMakingEvents();
        _isMatchMakingStarted = false;
        Back();
    }

    private static void Disconnect(string where) =>
        GSRTManager.Instance.Disconnect($"{nameof(MainMenuMatchMakerPanel)} - {where}()", triggerError: false);

    /// <summary>Shows an error about the search, unless another error is already shown.</summary>
    private static void RaiseError() =>
        GameManager
            .Instance.GetGameContext<IErrorGameContext>()
            ?.RaiseError(NetworkError.NetworkErrorType.MatchmakingError, replaceIfAny: false);
}
