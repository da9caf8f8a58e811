using SeasonalContent;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Inputs;
using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>A race of a car event. The one that the player has reached can be driven: he presses it, and agrees.</summary>
public sealed class RaceUI : ICarEventStepUI, ISelectHandler
{
    [Authored] internal Button _button = null!, _confirmButton = null!;
    [Authored] internal SceneObject _lockedPanel = null!, _finishedPanel = null!, _raceConfirmationPanel = null!, _infoPanel = null!;
    [Authored] internal Label _raceName = null!, _raceType = null!;
    [Authored] internal LocalizedRichText _lapCountLocSingular = null!, _lapCountLocPlural = null!;
    [Authored] internal Image _racePicture = null!;
    [Authored] internal Color _finishedTextColor = new(0.5f, 0.5f, 0.5f), _unfinishedTextColor = Color.White;

    private readonly ChampionshipDiapoLoader _picture = new();
    private CarEventUI _screen = null!;
    private CarEventRaceDescription _raceDesc = null!;
    private int _raceIndex = -1;
    private bool _confirmed;

    public void Init(CarEventUI screen, CarEventRaceDescription raceDesc)
    {
        (_screen, _raceDesc, _raceIndex) = (screen, raceDesc, screen.CarEventDesc.FindRaceIndex(raceDesc));
        if (screen.CarEventDesc.FindRace(_raceIndex) is not { } race) return;
        _raceName.Text = MapElementCatalog.Current!.FindTrack(race.TrackUID)?.Name ?? "";
        _raceType.Text = LocalizationTools.GetLocalizedRaceModeType(race);
        int laps = raceDesc.Overrider.GetLapCount(race);
        _lapCountLocPlural.AddReplacementString("%%lapNumber%%", $"{laps}");
        _lapCountLocSingular.SceneObject.SetActive(laps == 1);
        _lapCountLocPlural.SceneObject.SetActive(laps != 1);
    }

    public void Refresh()
    {
        _confirmed = false;
        OnRaceCancel();
        int reached = _screen.CarEventProfile.CurrentRaceIndex;
        SetState(_raceIndex < reached ? State.Finished : _raceIndex == reached ? State.Current : State.Locked);
    }

    public override void SetState(State state)
    {
        base.SetState(state);
        _lockedPanel.SetActive(state == State.Locked);
        _finishedPanel.SetActive(state == State.Finished);
        _raceName.Color = _raceType.Color = state == State.Current ? _unfinishedTextColor : _finishedTextColor;
    }

    public void LoadImage() => _picture.BeginLoadDiapoSprite(_racePicture, _raceDesc.IllustrationResourcePath);
    public void UnloadImage() => _picture.UnloadDiapoSprite();

    // Bound to the buttons.

    public void OnClick()
    {
        if (CurrentState != State.Current || _confirmed) return;
        Ask(true);
        _screen.SetCurrentSelectable(_confirmButton.SceneObject);
    }

    public void OnRaceCancel()
    {
        bool wasAsked = _raceConfirmationPanel.ActiveSelf;
        Ask(false);
        if (wasAsked) _screen.SetCurrentSelectable(_button.SceneObject);
    }

    public void OnRaceConfirmation()
    {
        if (_confirmed || _screen.Agent is not CarEventAgentOngoing agent) return;
        _confirmed = true;
        agent.LaunchRace(() =>
        {
            _confirmed = false;
            if (this != null) OnRaceCancel();
        });
    }

    public void OnSelect(EventData data)
    {
        if (InputManager.UsesSelection) _screen.FocusOverTime(this);
    }

    private void Ask(bool isAsked)
    {
        _raceConfirmationPanel.SetActive(isAsked);
        _infoPanel.SetActive(!isAsked);
    }
}
