using Vehicle;

namespace Zorvik.Kivo.Race.UI;

// The player's DRS.
public partial class UIKivoHUD
{
    private void PrepareDRS(IKivoRaceMode race, UIKivoSpecialCommand command)
    {
        if (_isDRSEnabled)
        {
            _drs ??= new DRS();
            _drs.Initialize(race, command);
            return;
        }
        _drs?.Destroy();
        _drs = null;
    }

    private void SubscribeToDRS()
    {
        KivoRacerProgression.PrepareDRSEvent += OnPrepareDRS;
        KivoRacerProgression.PrepareDRSMarkerEvent += OnPrepareDRSMarker;
        KivoRacerProgression.EnableDRSEvent += OnEnableDRS;
        KivoRacerProgression.DisableDRSEvent += OnDisableDRS;
    }

    private void UnsubscribeFromDRS()
    {
        KivoRacerProgression.PrepareDRSEvent -= OnPrepareDRS;
        KivoRacerProgression.PrepareDRSMarkerEvent -= OnPrepareDRSMarker;
        KivoRacerProgression.EnableDRSEvent -= OnEnableDRS;
        KivoRacerProgression.DisableDRSEvent -= OnDisableDRS;
    }

    private bool IsPlayers(Actor actor) => RaceMode?.MainRacer?.Actor is { } car && ReferenceEquals(car, actor);

    private void OnPrepareDRS(Actor actor)
    {
        if (IsPlayers(actor))
            _specialCommand?.ShowWaitingDRS(actor);
    }

    private void OnPrepareDRSMarker(TrackDRSDetectionMarker marker)
    {
        if (_specialCommand is not null)
            _specialCommand.DrsDetectionMarker = marker;
    }

    private void OnEnableDRS(Actor actor)
    {
        if (IsPlayers(actor))
            _specialCommand?.ShowAvailableDRS();
    }

    private void OnDisableDRS(Actor actor)
    {
        if (IsPlayers(actor))
            _specialCommand?.HideDRS();
    }
}
