using Zorvik.Inputs;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Missions.UI;

/// <summary>Shows the player's missions as cards, with the daily mission beside them. The game's content doesn't use this menu.</summary>
public sealed class MissionsMenu : IMenu
{
    private static Listeners<Action<bool>> _menuToggleEvent;

    [Authored]
    internal MissionUI _missionTemplate = null!;

    // Positions of the missions in front, and of the next ones behind them.
    [Authored]
    internal List<UiRect> _frontMissionsAnchors = [];

    [Authored]
    internal List<UiRect> _backMissionsAnchors = [];

    [Authored]
    internal UiRect _frontDailyMissionAnchor = null!;

    /// <summary>Shown while there is no daily mission.</summary>
    [Authored]
    internal SceneObject _dailyMissionCooldownPanel = null!;

    [Authored]
    internal SceneObject _dailyMissionTitlePanel = null!;

    [Authored]
    internal SceneObject _dailyMissionContentPanel = null!;

    /// <summary>Contains "%%duration%%".</summary>
    [Authored]
    internal LocalizedRichText _dailyMissionCooldownTxt = null!;

    [Authored]
    internal Label _missionRefreshTxt = null!;

    [Authored]
    internal ClipPlayer _shakeAnimation = null!;

    /// <summary>Masks that clip the cards while they slide.</summary>
    [Authored]
    internal List<RectMask> _masks = [];

    [Authored]
    internal SoundClip? _stampSfx;

    /// <summary>In seconds.</summary>
    [Authored]
    internal float _stampInterval = 0.2f;

    [Authored]
    internal SceneObject? _defaultButton;

    private readonly List<MissionUI> _missions = [];
    private MissionUI? _dailyMission;

    /// <summary>Cards that are sliding in, by position.</summary>
    private MissionUI?[] _tempMissions = [];
    private long _shownSeconds = -1;

    static MissionsMenu() => GameLoop.Ended += static () => _menuToggleEvent = default;

    /// <summary>Raised when the menu is opened or closed.</summary>
    public static event Action<bool> MenuToggleEvent
    {
        add => _menuToggleEvent.Add(value);
        remove => _menuToggleEvent.Remove(value);
    }

    public IReadOnlyList<UiRect> FrontMissionsAnchors => _frontMissionsAnchors;
    public IReadOnlyList<MissionUI> Missions => _missions;

    private IEnumerable<MissionUI> Cards => _dailyMission is { } daily ? _missions.Append(daily) : _missions;

    public override void Show()
    {
        base.Show();
        Init();
        foreach (MissionUI card in Cards)
            card.Show();
        _menuToggleEvent.Alive?.Invoke(true);
    }

    public override void Hide()
    {
        bool wasOpen = IsEnabled();
        foreach (MissionUI card in Cards)
            card.Hide();
        if (UIHeaderFinder.TryGetInstance?.Header is { } header)
            header.AutoRefreshWallet = true;
        base.Hide();
        if (wasOpen)
            _menuToggleEvent.Alive?.Invoke(false);
    }

    public void Init()
    {
        if (MissionsManager.Instance is not { } manager)
            return;
        float delay = 0f;
        for (int i = 0; i < manager.CurrentMissions.Count && i < _missions.Count; i++)
            _missions[i].Init(manager.CurrentMissions[i], DelayOf(manager.CurrentMissions[i]));
        _dailyMissionTitlePanel.SetActive(true);
        _dailyMissionContentPanel.SetActive(true);
        _dailyMission!.SceneObject.SetActive(manager.DailyMission is not null);
        _dailyMissionCooldownPanel.SetActive(manager.DailyMission is null);
        _dailyMission.Init(manager.DailyMission, DelayOf(manager.DailyMission));
        _tempMissions = new MissionUI?[_missions.Count];
        RefreshSelection();

        // Stamp the cards one after the other.
        float DelayOf(IMission? mission)
        {
            if (mission?.IsFinished() != true)
                return 0f;
            float own = delay;
            delay += _stampInterval;
            return own;
        }
    }

    /// <summary>Collects the rewards of all missions except the daily one.</summary>
    public void GetAllRewards()
    {
        foreach (MissionUI card in _missions.ToArray())
            if (card.RewardButton is { SceneObject.ActiveInHierarchy: true, Interactable: true } button)
                button.Clicked.Invoke();
    }

    // Called by the close button and by animation clips.

    public void OnCloseButtonPressed() => UIHeaderFinder.TryGetInstance?.Header?.ToggleMissionsMenu();

    public void ActivateMask() => ToggleMasks(true);

    public void DeactivateMask() => ToggleMasks(false);

    public void ToggleMasks(bool enable)
    {
        foreach (RectMask mask in _masks)
            mask.Enabled = enable;
    }

    public override SceneObject? GetFirstSelectable() =>
        Cards
            .SelectMany(static card => card.GetComponentsInChildren<Selectable>())
            .FirstOrDefault(static control => UINavigationUtils.CanBeSelected(control))
            ?.SceneObject
        ?? _defaultButton;

    protected override void OnWake()
    {
        base.OnWake();
        foreach (UiRect place in _frontMissionsAnchors)
            _missions.Add(MakeCard(place));
        _dailyMission = MakeCard(_frontDailyMissionAnchor);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (MissionsManager.Instance?.Progression?.DailyMissionCooldown is not { } cooldown || !cooldown.IsActive())
            return;
        TimeSpan left = cooldown.GetCooldownUntilMidnight();
        if ((long)left.TotalSeconds == _shownSeconds)
            return;
        _shownSeconds = (long)left.TotalSeconds;
        ReadOnlySpan<char> text = LocalizationTools.WriteDDHHMMSS(left, LocalizationTools.TimeSeparator.Space);
        _dailyMissionCooldownTxt.AddReplacementString("%%duration%%", text);
        _missionRefreshTxt.SetText(text);
    }

    private MissionUI MakeCard(UiRect place)
    {
        MissionUI card = Clone(_missionTemplate, place);
        card.SceneObject.SetActive(true);
        card.NextMissionAnimationEvent += OnNextMissionAnimation;
        card.StampAnimationEnded += OnStampAnimCompleted;
        return card;
    }

    private void OnStampAnimCompleted()
    {
        _shakeAnimation.Rewind();
        _shakeAnimation.Play();
        if (_stampSfx != null)
            UISoundManager.TryGetInstance?.PlayUISound(_stampSfx);
        RefreshSelection();
    }

    private void OnNextMissionAnimation(MissionUI.AnimationState state, IMission? newMission, MissionUI card)
    {
        int place = _missions.IndexOf(card);
        switch (state)
        {
            case MissionUI.AnimationState.Started:
                ToggleMasks(false);
                break;
            case MissionUI.AnimationState.TransfertFinished:
                if (newMission is not null && place >= 0)
                {
                    MissionUI next = MakeCard(_backMissionsAnchors[place]);
                    _tempMissions[place] = next;
                    next.Init(newMission, 0f);
                    next.Show();
                }
                else if (place < 0)
                    _dailyMissionCooldownPanel.SetActive(true);
                ToggleMasks(true);
                break;
            case MissionUI.AnimationState.Finished when place >= 0 && _tempMissions[place] is { } next:
                Destroy(card.SceneObject);
                _missions[place] = next;
                _tempMissions[place] = null;
                next.Transform.SetParent(_frontMissionsAnchors[place], keepWorldPlace: false);
                break;
        }
        RefreshSelection();
    }
}

public sealed class MenuContextMissions : MenuContext
{
    public MenuContextMissions(MissionsMenu? handler, MenuContext? ownerContext)
        : base(handler, ownerContext) => _IsModal = true;

    public override void OnContextPushed()
    {
        base.OnContextPushed();
        (Handler as MissionsMenu)?.Show();
    }

    public override void SetupHelpBar() => GameInputModule.SetHelpBarType(HelpBarSettings.HelpBarType.Mission);

    protected override void _OnCancel(EventData? data)
    {
        UIHeaderFinder.TryGetInstance?.Header?.UnloadMissionsMenu();
        base._OnCancel(data);
    }

    protected override void _OnAlternativeMenu(EventData? data) => (Handler as MissionsMenu)?.GetAllRewards();
}
