using System.Collections;
using Zorvik.Localization;
using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Zorvik.Missions.UI;

/// <summary>A mission with its progress and reward. It's stamped when it's completed.</summary>
public sealed partial class MissionUI : Component
{
    [Authored]
    internal Image? _icon;

    [Authored]
    internal Image _progressionGauge = null!;

    [Authored]
    internal Image _background = null!;

    [Authored]
    internal Label _descriptionText = null!;

    [Authored]
    internal Label _progressionText = null!;

    [Authored]
    internal Label _rewardText = null!;

    [Authored]
    internal Label? _rewardTitleText;

    /// <summary>The amount of the reward, which flies to the counter in the header.</summary>
    [Authored]
    internal TextCounter _rewardCounter = null!;

    [Authored]
    internal TextCounterTransfertAnimation? _transfertAnim;

    // Shown or hidden depending on whether the mission is completed.
    [Authored]
    internal SceneObject _completeObject = null!;

    [Authored]
    internal SceneObject _gaugeObject = null!;

    [Authored]
    internal SceneObject _rewardBlock = null!;

    [Authored]
    internal SceneObject _stampObject = null!;

    [Authored]
    internal SceneObject? _completeEffect;

    [Authored]
    internal Button _rewardButton = null!;

    [Authored]
    internal Sprite _normalBackground = null!;

    [Authored]
    internal Sprite _completeBackground = null!;

    /// <summary>Background colour of the daily mission.</summary>
    [Authored]
    internal Color _dailyMissionColor = Color.White;

    // Animations that slide the card out, and that stamp it.
    [Authored]
    internal ClipPlayer _nextMissionAnimation = null!;

    [Authored]
    internal ClipPlayer _stampAnimation = null!;

    [Authored]
    internal SoundFxs _soundFxs = new();

    [Authored]
    internal SceneObject? _loadingIndicator;

    private IMission? _mission;
    private IMission? _newMission;
    private bool _isShown;
    private bool _isAnimating;
    private bool _hasNextMissionButtonBeenClicked;
    private float _stampDelay;
    private Vector2 _place;
    private Listeners<Action<AnimationState, IMission?, MissionUI>> _nextMissionAnimationEvent;
    private Listeners<Action> _stampAnimationEnded;

    /// <summary>Sounds of the card. The menu plays its own sound for the stamp.</summary>
    [Storable]
    public sealed class SoundFxs
    {
        [Authored]
        internal SoundClip? _stamp; // Stored; nothing reads it.

        [Authored]
        internal SoundClip? _checkbox; // Stored; nothing reads it.

        [Authored]
        internal SoundClip? _nextMissionSlide;
    }

    public enum AnimationState
    {
        Started = 0,
        Finished = 1,

        /// <summary>The reward has reached the header. The next mission may be shown.</summary>
        TransfertFinished = 2,
    }

    /// <summary>Raised for each state of the animation. Only TransfertFinished passes the next mission, which may be null.</summary>
    public event Action<AnimationState, IMission?, MissionUI> NextMissionAnimationEvent
    {
        add => _nextMissionAnimationEvent.Add(value);
        remove => _nextMissionAnimationEvent.Remove(value);
    }

    public event Action StampAnimationEnded
    {
        add => _stampAnimationEnded.Add(value);
        remove => _stampAnimationEnded.Remove(value);
    }

    public IMission? Mission => _mission;
    public Button RewardButton => _rewardButton;

    private static MissionsManager? Manager => MissionsManager.Instance;

    /// <param name="stampDelay">In seconds, for a completed mission.</param>
    public void Init(IMission? mission, float stampDelay)
    {
        if (mission is null)
            return;
        Unsubscribe();
        _mission = mission;
        _newMission = null;
        _stampDelay = stampDelay;
        _hasNextMissionButtonBeenClicked = false;
        _isAnimating = false;
        if (_icon != null)
        {
            _icon.Sprite = (Manager?.Settings as MissionsSettings)?.GetIconFromMissionType(mission);
            _icon.Enabled = _icon.Sprite is not null;
        }
        _descriptionText.Text = Describe(mission);
        _rewardText.Text = GetRewardText();
        SetupRewardCounter();
        _progressionText.Text = mission.GetFormattedProgression();
        _progressionGauge.FillAmount = mission.GetProgress();
        mission.MissionFinishedEvent += OnMissionFinished;
        InitSkip(mission);
        SetComplete(mission.IsFinished());
    }

    public string GetRewardText() => FindReward()?.GetRewardStringWithIcon() ?? "no reward";

    public void SetupRewardCounter()
    {
        if (FindReward() is { } reward)
        {
            _rewardCounter.CounterUnit = reward.Type;
            _rewardCounter.Value = reward.Value;
        }
    }

    public void Show() => _isShown = true;

    public void Hide() => _isShown = false;

    public void SetComplete(bool complete)
    {
        _completeObject.SetActive(complete);
        if (_completeEffect != null)
            _completeEffect.SetActive(complete);
        _rewardBlock.SetActive(complete);
        if (_rewardTitleText != null)
            _rewardTitleText.SceneObject.SetActive(!complete);
        _rewardText.SceneObject.SetActive(!complete);
        _gaugeObject.SetActive(!complete);
        _stampObject.SetActive(false);
        ShowLoading(false);
        ShowSkip(!complete);
        _rewardButton.Interactable = true;
        _background.Sprite = complete ? _completeBackground : _normalBackground;
        if (_mission is { IsDailyMission: true })
            _background.Color = _dailyMissionColor;
        if (complete && SceneObject.ActiveInHierarchy)
            StartRoutine(PlayStampAnim(_stampDelay));
    }

    // Bound to the button.

    /// <summary>Collects the reward and shows the next mission. Further presses are ignored unless the request fails.</summary>
    public void OnNextMissionButtonPressed()
    {
        if (_hasNextMissionButtonBeenClicked || _mission is not { } mission || Manager is not { } manager)
            return;
        _hasNextMissionButtonBeenClicked = true;
        // Don't update the balance in the header until the reward has reached it.
        if (UIHeaderFinder.TryGetInstance?.Header is { } header)
            header.AutoRefreshWallet = false;
        _newMission = null;
        _isRewardConfirmed = false;
        StartRoutine(AnimationRoutine(hasTransfer: true));
        manager.RequestReward(mission, OnRewardReceived);
    }

    protected override void OnEnable()
    {
        if (_mission?.IsFinished() == true)
            StartRoutine(PlayStampAnim(_stampDelay));
    }

    protected override void OnDestroy()
    {
        Unsubscribe();
        _mission = null;
        _newMission = null;
        _nextMissionAnimationEvent = default;
        _stampAnimationEnded = default;
    }

    /// <summary>Whether the services have confirmed the reward.</summary>
    private bool _isRewardConfirmed;

    private void OnRewardReceived(bool success, List<RewardList>? rewards, IMission? newMission)
    {
        if (this == null)
            return;
        if (success)
        {
            _newMission = newMission;
            _isRewardConfirmed = true;
            return;
        }
        // Reset the card, so that the player can try again.
        StopAllRoutines();
        _hasNextMissionButtonBeenClicked = false;
        _isAnimating = false;
        ShowLoading(false);
        RefreshHeader();
    }

    private void OnMissionFinished(IMission mission)
    {
        if (_isShown)
            SetComplete(true);
    }

    private IEnumerator PlayStampAnim(float delay)
    {
        for (float time = 0f; time < delay; time += Clock.FrameTime)
            yield return null;
        if (_stampObject.ActiveSelf)
            yield break;
        _stampObject.SetActive(true);
        _stampAnimation.Play();
        while (_stampAnimation.IsPlaying)
            yield return null;
        _stampAnimationEnded.Alive?.Invoke();
    }

    /// <summary>Moves the reward to the header, then slides the card out.</summary>
    /// <param name="hasTransfer">False for a skipped mission, which has no reward.</param>
    private IEnumerator AnimationRoutine(bool hasTransfer)
    {
        _isAnimating = true;
        ShowLoading(true);
        _place = ((UiRect)Transform).AnchoredPosition;
        RaiseStateChanged(AnimationState.Started, null);
        while (!_isRewardConfirmed)
            yield return null;
        ShowLoading(false);
        if (hasTransfer && _transfertAnim != null && _rewardCounter.TargetValue > 0f && _transfertAnim.TryFindEndInHeader())
        {
            _transfertAnim.StartAnimation();
            while (!_transfertAnim.IsFinished)
                yield return null;
        }
        RaiseStateChanged(AnimationState.TransfertFinished, _newMission);
        if (_soundFxs._nextMissionSlide != null)
            UISoundManager.TryGetInstance?.PlayUISound(_soundFxs._nextMissionSlide);
        _nextMissionAnimation.Play();
        while (_nextMissionAnimation.IsPlaying)
            yield return null;
        _isAnimating = false;
        RefreshHeader();
        if (_mission is { IsDailyMission: true })
        {
            _nextMissionAnimation.Rewind();
            ((UiRect)Transform).AnchoredPosition = _place;
            SceneObject.SetActive(false);
        }
        RaiseStateChanged(AnimationState.Finished, null);
    }

    private void RaiseStateChanged(AnimationState state, IMission? next) => _nextMissionAnimationEvent.Alive?.Invoke(state, next, this);

    private void ShowLoading(bool isShown)
    {
        if (_loadingIndicator != null)
            _loadingIndicator.SetActive(isShown);
    }

    private Reward? FindReward() => _mission?.GetRewards()?.FirstOrDefault();

    private static void RefreshHeader()
    {
        if (UIHeaderFinder.TryGetInstance?.Header is { } header)
            header.AutoRefreshWallet = true;
    }

    private string Describe(IMission mission)
    {
        if (mission.Description.Identifier.Length > 0 && mission.Description.Text is var text && !string.IsNullOrWhiteSpace(text))
            return text.Replace("%%count%%", $"{mission.StepCount}", StringComparison.Ordinal);
        string details = mission.GenerateMissionDetailsString();
        Logger.LogWarning(
            GetType().Name,
            $"No description found for the mission {details} falling back on the automatically generated desc string"
        );
        return details;
    }

    private void Unsubscribe()
    {
        if (_mission is { } mission)
            mission.MissionFinishedEvent -= OnMissionFinished;
        if (Manager is not { } manager)
            return;
        manager.EnableSkipMissionEvent -= EnableSkipMission;
        manager.SkipMissionUnlockedEvent -= OnSkipMissionUnlocked;
    }
}
