/*
 * Holds the slide's header, progress bar and state clips, and drives the animation of its panels.
 * Callers fill it through the setters and choose the selected slide with the static
 * CurrentSelected, which all slides share. In each frame a slide compares itself with that field:
 * the selected one passes the frame time to its panels through Move, and the others reset theirs.
 * Choosing a slide plays no clip, which takes a separate call of ShowSelected.
 */
using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>
/// The rewards of a league: parts, research points, tracks, races and cosmetic items, each in its own panel. Only the selected slide is animated.
/// </summary>
public sealed partial class LeagueInfosSlide : Component
{
    /// <summary>
    /// Placeholder in the localized texts of the panels. It has to match them exactly, or the
    /// amounts aren't filled in.
    /// </summary>
    private const string Amount = "%%AMOUNT%%";

    /// <summary>Holds "%%leagueTier%%".</summary>
    [Authored]
    internal LocalizedRichText? _title;

    [Authored]
    internal Label? _cupPointsThreshold;

    /// <summary>
    /// Also the fallback for BarFillPosition. Without this label the property returns the tip even
    /// while it is hidden, or null if there is no tip.
    /// </summary>
    [Authored]
    internal Label? _leagueNumber;

    [Authored]
    internal UiRect? _leagueProgressionFiller;

    [Authored]
    internal SceneObject? _leagueProgressionContainer;

    [Authored]
    internal UiRect? _progressBarTip;

    [Authored]
    internal LeagueInfosPanelGeneric? _partsPanel;

    [Authored]
    internal LeagueInfosPanelGeneric? _rndPanel;

    [Authored]
    internal LeagueInfosPanelGeneric? _tracksPanel;

    [Authored]
    internal LeagueInfosPanelGeneric? _racesPanel;

    [Authored]
    internal LeagueInfosPanelGeneric? _custoPanel;

    /// <summary>
    /// AddSlot clones a template and activates the copy, so the template isn't changed and may
    /// itself be inactive.
    /// </summary>
    [Authored]
    internal LeagueInfosThumbnail? _partTemplate;

    [Authored]
    internal LeagueInfosThumbnail? _rndTemplate;

    [Authored]
    internal LeagueInfosThumbnail? _trackTemplate;

    [Authored]
    internal LeagueInfosThumbnail? _raceTemplate;

    [Authored]
    internal LeagueInfosThumbnail? _custoTemplate;

    /// <summary>Plays the clips with the names below.</summary>
    [Authored]
    internal ClipPlayer? _statesManager;

    [Authored]
    internal string _reachLeagueClipName = "";

    [Authored]
    internal string _lockedStateClipName = "";

    [Authored]
    internal string _unlockedStateClipName = "";

    // Played by the panels when the slide is selected.
    [Authored]
    internal AnimationClip? _panelUnlockedClip;

    [Authored]
    internal AnimationClip? _panelLockedClip;

    private static LeagueInfosSlide? _focus;

    /// <summary>
    /// Stays -1 until SetTierIndex is called, and a click before that reports -1.
    /// </summary>
    private int _tierIndex = -1;
    private Listeners<Action<int>> _rewardButtonClicked;

    /// <summary>
    /// A static field outlives the slides, so the reference is dropped when the game loop ends.
    /// </summary>
    static LeagueInfosSlide() => GameLoop.Ended += static () => _focus = null;

    /// <summary>Raised with the league's index.</summary>
    public event Action<int> RewardButtonClicked
    {
        add => _rewardButtonClicked.Add(value);
        remove => _rewardButtonClicked.Remove(value);
    }

    public static LeagueInfosSlide? CurrentSelected
    {
        get => _focus;
        set => _focus = value;
    }

    /// <summary>Tip of the slide's progress bar, or the label with the league's number while the tip is hidden.</summary>
    public UiRect? BarFillPosition =>
        _leagueNumber == null || (_progressBarTip != null && _progressBarTip.SceneObject.ActiveInHierarchy)
            ? _progressBarTip
            : _leagueNumber.UiRect;

    public void SetTitle(string leagueTier)
    {
        if (_title != null)
            _title.AddReplacementString("%%leagueTier%%", leagueTier);
        if (_leagueNumber != null)
            _leagueNumber.Text = leagueTier;
    }

    public void ShowTitle(bool display)
    {
        if (_title != null)
            _title.SceneObject.SetActive(display);
    }

    public void SetThreshold(string cupPoints)
    {
        if (_cupPointsThreshold != null)
            _cupPointsThreshold.Text = cupPoints;
    }

    /// <param name="percentage">From 0 to 1.</param>
    public void SetProgression(float percentage)
    {
        // The value becomes the bar's right anchor, a fraction of the parent's width: 0.25 puts it
        // at a quarter. It isn't clamped here.
        if (_leagueProgressionFiller != null)
            _leagueProgressionFiller.AnchorMax = new Vector2(percentage, 1f);
    }

    public void DisplayProgress(bool display)
    {
        if (_leagueProgressionContainer != null)
            _leagueProgressionContainer.SetActive(display);
    }

    public void SetTierIndex(int tierIndex) => _tierIndex = tierIndex;

    /// <summary>Bound to a button.</summary>
    public void OnRewardButtonClicked() => _rewardButtonClicked.Alive?.Invoke(_tierIndex);

    public void ShowSelected(bool isUnlocked)
    {
        PlayState(isUnlocked ? _unlockedStateClipName : _lockedStateClipName);
        // The slide's own state has been played by now. Without a clip for the panels, only they
        // keep their state.
        if ((isUnlocked ? _panelUnlockedClip : _panelLockedClip) is not { } clip)
            return;
        ReadOnlySpan<LeagueInfosPanelGeneric?> panels = [_partsPanel, _tracksPanel, _rndPanel, _custoPanel];
        foreach (LeagueInfosPanelGeneric? panel in panels)
            if (panel != null)
                panel.ShowState(clip);
    }

    public void AnimateLeagueReached() => PlayState(_reachLeagueClipName);

    public void ResetDefile() => Move(null);

    /// <summary>
    /// The unselected slides reset in each frame, not just once. That costs little, because a
    /// thumbnail that hasn't slid since its last reset returns at once.
    /// </summary>
    protected override void OnFrame() => Move(ReferenceEquals(_focus, this) ? Clock.FrameTime : null);

    protected override void OnDestroy()
    {
        StopLoading();
        // Clear it even if another slide is selected, because all are destroyed together.
        _focus = null;
        _rewardButtonClicked = default;
    }

    private void PlayState(string clipName)
    {
        if (_statesManager == null)
            return;
        // Plays by name only. Unlike ShowState of the panels, this doesn't add a missing clip, so
        // the player has to hold the named clips already.
        _statesManager.Stop();
        _statesManager.Play(clipName);
    }

    /// <param name="seconds">null resets all panels to their first picture.</param>
    private void Move(float? seconds)
    {
        ReadOnlySpan<LeagueInfosPanelGeneric?> panels = [_racesPanel, _rndPanel, _tracksPanel, _partsPanel, _custoPanel];
        foreach (LeagueInfosPanelGeneric? panel in panels)
        {
            if (panel == null)
                continue;
            // Only null means a reset. A frame time of 0 still goes to Defile.
            if (seconds is { } passed)
                panel.Defile(passed);
            else
                panel.ResetDefile();
        }
    }
}
