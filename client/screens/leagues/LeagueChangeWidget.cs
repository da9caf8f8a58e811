using System.Globalization;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Localization;
using Zorvik.Savegame;
using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Shows that the player has moved to another league. The popup stays open until the player confirms.</summary>
public sealed class LeagueChangeWidget : PopupWidget
{
    /// <summary>Key under which this device stores the player's best league.</summary>
    public const string MAXIMUM_LEAGUE_REACHED_KEY = "MaximumLeagueReached";

    [Authored]
    internal SceneObject _leagueUpPanel = null!;

    [Authored]
    internal SceneObject _leagueDownPanel = null!;

    // Texts with the placeholder "%%leagueTier%%".
    [Authored]
    internal LocalizedRichText _title = null!;

    [Authored]
    internal LocalizedRichText _leagueUpText = null!;

    [Authored]
    internal LocalizedRichText _leagueDownText = null!;

    [Authored]
    internal Label _iconNumberUp = null!;

    [Authored]
    internal Label _iconNumberDown = null!;

    // The title, and the text for promoted players. The elite league has no number and therefore its own texts.
    [Authored]
    internal LocalizedString _leagueTitleString = new();

    [Authored]
    internal LocalizedString _leagueUpString = new();

    [Authored]
    internal LocalizedString _eliteTitleString = new();

    [Authored]
    internal LocalizedString _eliteUpString = new();

    [Authored]
    internal SceneObject _slotsUnlockedObject = null!;

    private bool _needAcknowledge;
    private Listeners<Action> _closePanelEvent;

    public event Action ClosePanelEvent
    {
        add => _closePanelEvent.Add(value);
        remove => _closePanelEvent.Remove(value);
    }

    private static KivoLeagueConfiguration? Rules => DatabaseManager.TryGetInstance?.GetCatalog<KivoLeagueCatalog>()?.Configuration;

    public void OnNotifyLeagueChanged(int previousLeague, int nextLeague, bool newHighestLeague)
    {
        // The event is raised on each return to the menu, even if the league is the same.
        if (nextLeague == previousLeague)
            return;
        ShowQueued(ModalWindowOrder.League, () => ShowChange(previousLeague, nextLeague));
    }

    public void ShowLeagueUpPanel() => Show(_leagueUpPanel);

    public void ShowLeagueDownPanel() => Show(_leagueDownPanel);

    public void InitTexts(int leagueTier)
    {
        bool isElite = leagueTier == Rules?.EliteLeagueIndex;
        _title.SetUniqueId((isElite ? _eliteTitleString : _leagueTitleString).Identifier);
        _leagueUpText.SetUniqueId((isElite ? _eliteUpString : _leagueUpString).Identifier);
        string tier = isElite ? TextIcon.KIVOMR_ESPORT : leagueTier.ToString(CultureInfo.InvariantCulture);
        ReadOnlySpan<LocalizedRichText> tierTexts = [_title, _leagueUpText, _leagueDownText];
        foreach (LocalizedRichText text in tierTexts)
            text.AddReplacementString("%%leagueTier%%", tier);
        _iconNumberDown.Text = tier;
        _iconNumberUp.Text = tier;
    }

    /// <summary>Hides the popup if the player has confirmed it or another popup covers it.</summary>
    public override void Hide()
    {
        if (!_needAcknowledge || (PopupManager.TryGetInstance is { CurrentPopupWidget: { } above } && !ReferenceEquals(above, this)))
            base.Hide();
    }

    public override void OnBack() => OnOkButtonClicked();

    // Bound to the button.
    public void OnOkButtonClicked()
    {
        _needAcknowledge = false;
        Hide();
        _closePanelEvent.Alive?.Invoke();
    }

    protected override void OnWake()
    {
        base.OnWake();
        if (KivoPlayerInfoManager.TryGetInstance is { } news)
            news.LeagueChangedEvent += OnNotifyLeagueChanged;
    }

    protected override void OnDestroy()
    {
        if (KivoPlayerInfoManager.TryGetInstance is { } news)
            news.LeagueChangedEvent -= OnNotifyLeagueChanged;
        base.OnDestroy();
    }

    private void ShowChange(int previousLeague, int nextLeague)
    {
        InitTexts(nextLeague);
        if (nextLeague > previousLeague)
        {
            ShowLeagueDownPanel();
            return;
        }
        bool isKnown = StoredPrefsHelper.TryGetInt(MAXIMUM_LEAGUE_REACHED_KEY, out int best) && nextLeague >= best;
        if (!isKnown)
            StoredPrefsHelper.SetInt(MAXIMUM_LEAGUE_REACHED_KEY, nextLeague);
        _slotsUnlockedObject.SetActive(
            !isKnown
                && RnDHelpers.Catalog?.Description?.SocketsUnlockingSettings is { } places
                && places.ComputeUnlockedSlotsNb(nextLeague) > places.ComputeUnlockedSlotsNb(previousLeague)
        );
        // New players have just finished the tutorial and get no popup.
        if (previousLeague != Rules?.OnBoardingLeagueIndex)
            ShowLeagueUpPanel();
    }

    private void Show(SceneObject panel)
    {
        _leagueUpPanel.SetActive(ReferenceEquals(panel, _leagueUpPanel));
        _leagueDownPanel.SetActive(ReferenceEquals(panel, _leagueDownPanel));
        _needAcknowledge = true;
        Show();
    }
}
