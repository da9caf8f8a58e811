using Jobs;
using Purchase;
using QuorProfile;
using SeasonalContent;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Inputs;
using Zorvik.Localization;
using Zorvik.UI.Animation;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.UI;

/// <summary>A race of a car event. To start the current race, the player presses it and confirms.</summary>
public sealed partial class RaceUI : ICarEventStepUI, ISelectHandler
{
    private const float FocusSeconds = 0.5f;

    [Authored]
    internal SceneObject _lockedPanel = null!;

    [Authored]
    internal SceneObject _finishedPanel = null!;

    [Authored]
    internal Texts _texts = new();

    [Authored]
    internal Images _images = new();

    [Authored]
    internal Colors _colors = new();

    /// <summary>Rewards for winning the race.</summary>
    [Authored]
    internal TextCounter[] _rewardsCounters = [];

    [Authored]
    internal SceneObject _rewardsPanel = null!;

    [Authored]
    internal SceneObject _raceConfirmationPanel = null!;

    [Authored]
    internal SceneObject _infoPanel = null!;

    [Authored]
    internal RaceModeIcons _raceModeIcons = new();

    // The tile, and the button that confirms the race.
    [Authored]
    internal Button _button = null!;

    [Authored]
    internal Button _confirmButton = null!;

    private readonly ChampionshipDiapoLoader _picture = new();
    private int _raceIndex = -1;
    private CarEventRaceDescription? _raceDesc;
    private MapRace? _race;
    private bool _confirmed;

    public void Init(CarEventDescription description, CarEventUI screen, CarEventRaceDescription raceDesc)
    {
        Init(description, screen);
        _raceDesc = raceDesc;
        _raceIndex = description.FindRaceIndex(raceDesc);
        _race = null;
        if (MapElementCatalog is { } map && map.ContainsRace(raceDesc.RaceUID))
        {
            _race = map.FindMapElementRace(raceDesc.RaceUID)!;
            ShowRace(map, _race, raceDesc.Overrider);
        }
        else
            Logger.LogWarning(nameof(RaceUI), $"The map has no race {raceDesc.RaceUID}.");
        ShowConfirmation(false);
        CheckState();
        InitRewards();
    }

    public override void Refresh()
    {
        _confirmed = false;
        OnRaceCancel();
        CheckState();
        InitRewards();
    }

    public override void SetState(State state)
    {
        base.SetState(state);
        _lockedPanel.SetActive(state == State.Locked);
        _finishedPanel.SetActive(state == State.Finished);
        Color textColor = state == State.Current ? _colors.UnfinishedTextColor : _colors.FinishedTextColor;
        _images.RaceType.Color = textColor;
        _texts.RaceType.Color = textColor;
        _texts.RaceName.Color = textColor;
    }

    public override void LoadImage() => Load(_picture, _images.RacePicture, _raceDesc?.IllustrationResourcePath ?? "", "Race Picture");

    public override void UnloadImage() => _picture.UnloadDiapoSprite();

    // Bound to the buttons.

    public void OnClick()
    {
        if (CurrentState != State.Current || _confirmed)
            return;
        ShowConfirmation(true);
        CarEventUI.SetCurrentSelectable(_confirmButton.SceneObject);
    }

    public void OnRaceCancel()
    {
        bool wasAsked = _raceConfirmationPanel.ActiveSelf;
        ShowConfirmation(false);
        if (wasAsked)
            CarEventUI.SetCurrentSelectable(_button.SceneObject);
    }

    public void OnRaceConfirmation()
    {
        if (!_confirmed)
            TryLaunchRace();
    }

    public void OnSelect(EventData data)
    {
        if (InputManager.UsesSelection)
            CarEventUI.FocusOnRaceOverTime(this, FocusSeconds);
    }

    protected override void OnDestroy()
    {
        _raceDesc = null;
        _race = null;
        UnloadImage();
        base.OnDestroy();
    }

    private void ShowRace(MapElementCatalog map, MapRace race, RaceOverrider overrider)
    {
        _texts.RaceName.Text = map.ContainsTrack(race.TrackUID) ? map.FindTrack(race.TrackUID)!.Name : "";
        _texts.RaceType.Text = GameTerms.GetLocalizedRaceModeType(race);
        ShowIndices(overrider.GetOverriddenValue<float>(race, MapRace.OverrideTarget.IPRequirement), race.IPRequirement);
        Sprite? sign = race.Type switch
        {
            MapElementType.RaceTimeAttack => _raceModeIcons.TimeAttack,
            MapElementType.RaceDerby => _raceModeIcons.Derby,
            _ => null,
        };
        if (sign is not null)
            _images.RaceType.Sprite = sign;
        int laps = overrider.GetOverriddenValue<int>(race, MapRace.OverrideTarget.LapCount);
        _texts.LapCountLocPlural.AddReplacementString("%%lapNumber%%", $"{laps}");
        _texts.LapCountLocSingular.SceneObject.SetActive(laps == 1);
        _texts.LapCountLocPlural.SceneObject.SetActive(laps != 1);
    }

    /// <summary>Shows the required and the suggested performance index. A negative index is hidden.</summary>
    private void ShowIndices(float required, float suggested)
    {
        _texts.RequiredIPValue.Text = $"{required}";
        _texts.SuggestedIPValue.Text = $"{suggested}";
        _texts.RequiredIPValue.SceneObject.SetActive(required >= 0f);
        ReadOnlySpan<Component> suggestedParts = [_texts.SuggestedIPValue, _texts.SuggestedIPLabel, _images.SuggestedIP];
        foreach (Component part in suggestedParts)
            part.SceneObject.SetActive(suggested >= 0f);
    }

    private void CheckState()
    {
        int reached = CarEventProfile.CurrentRaceIndex;
        SetState(
            _raceIndex < reached ? State.Finished
            : _raceIndex == reached ? State.Current
            : State.Locked
        );
    }

    private void InitRewards()
    {
        List<Reward>? rewards = null;
        if (_race is not null && _raceDesc is not null && CurrentState != State.Finished)
        {
            var pool = _raceDesc.Overrider.GetOverriddenValue<RewardBase>(_race, MapRace.OverrideTarget.Rewards) as RewardPool;
            rewards = pool?.RewardRules.FirstOrDefault()?.Rewards;
        }
        _rewardsPanel.SetActive(rewards is not null);
        for (int i = 0; i < _rewardsCounters.Length && i < rewards?.Count; i++)
        {
            _rewardsCounters[i].CounterUnit = rewards[i].Type;
            _rewardsCounters[i].Value = rewards[i].Value;
        }
    }

    /// <summary>Starts the race. If a job on the car is still in progress, the player must finish the job first and may have to pay.</summary>
    private void TryLaunchRace()
    {
        if (_race is not { } race || _raceDesc is not { } raceDesc || CarEventUI.CarProfile is not { } car)
            return;
        if (JobsHelper.FindVehicleCurrentJob(CarEventProfile, car, discardFinishedJob: true) is { } job)
        {
            PurchaseHelper.SafeFastTrackJob(job, OnMaintenanceDone);
            return;
        }
        CarEventUI.OnRaceLaunchRequested(race, raceDesc, car);
        LaunchRace(raceDesc);
    }

    private void OnMaintenanceDone(bool isDone)
    {
        if (this == null)
            return;
        if (isDone)
            TryLaunchRace();
        else
            OnRaceCancel();
    }

    private void LaunchRace(CarEventRaceDescription raceDesc)
    {
        if (CarEventHelpers.GetCarEventAgent(CarEventProfile) is not CarEventAgentOngoing agent)
        {
            Logger.LogError(nameof(RaceUI), "The current agent is not of the ongoing type, you should not be able to launch a race.");
            return;
        }
        _confirmed = true;
        agent.LaunchRace(raceDesc, () =>
        {
            _confirmed = false;
            if (this != null)
                OnRaceCancel();
        });
    }

    private void ShowConfirmation(bool isAsked)
    {
        _raceConfirmationPanel.SetActive(isAsked);
        _infoPanel.SetActive(!isAsked);
    }
}
