using Zorvik.Kivo.Race.UI;
using Zorvik.Kivo.Tools;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race;

/// <summary>
/// Speeds up the player's car while the rival is far ahead. DRS changes the same values of the car, so the boost is off while DRS is active.
/// </summary>
public sealed class CatchUpBoost
{
    private DuelRaceMode? _raceMode;
    private Racer? _racer;
    private CarDynamics? _vehicleDynamics;
    private DRS? _drs;
    private bool _catchUpBoostEngaged;
    private bool _isDRSEngaged;
    private Listeners<Action> _catchUpBoostEngagedEvent;
    private Listeners<Action> _catchUpBoostDisengagedEvent;

    // Not raised at present.
    public event Action CatchUpBoostEngagedEvent
    {
        add => _catchUpBoostEngagedEvent.Add(value);
        remove => _catchUpBoostEngagedEvent.Remove(value);
    }

    public event Action CatchUpBoostDisengagedEvent
    {
        add => _catchUpBoostDisengagedEvent.Add(value);
        remove => _catchUpBoostDisengagedEvent.Remove(value);
    }

    public void Initialize(DuelRaceMode? raceMode)
    {
        if (raceMode == null)
        {
            Logger.LogWarning(nameof(CatchUpBoost), "No race mode, skip Catch Up boost");
            return;
        }
        _raceMode = raceMode;
        _racer = raceMode.MainRacer;
        _vehicleDynamics = _racer?.Actor is { HasDynamics: true } car ? car.Dynamics as CarDynamics : null;
        if (_racer?.View?.RaceHud?.SpecializedHud is UIKivoHUD display)
            Follow(display.DRS);
        else
            Logger.LogError(nameof(CatchUpBoost), "Can't find HUD to initialize Catch up boost");
    }

    /// <summary>Switches the boost on or off, depending on the gap to the rival.</summary>
    public void UpdateCatchUpBoost()
    {
        if (_raceMode is null)
        {
            Logger.LogWarning(nameof(CatchUpBoost), "Catch up boost not initialized");
            return;
        }
        if (_racer?.Actor is { } player && _raceMode.RivalRacer?.Actor is { } rival)
            UpdateForGap((rival.RacingLineDistance - player.RacingLineDistance) / KivoConstants.METER_TO_SECONDS);
    }

    public void Reset() => DisengageCatchUpBoost();

    public void DisengageCatchUpBoost()
    {
        _catchUpBoostEngaged = false;
        if (!_isDRSEngaged)
            SetScales(0f, 0f, 0f);
    }

    public void Delete()
    {
        _raceMode = null;
        _racer = null;
        _vehicleDynamics = null;
        Follow(null);
    }

    internal void Follow(DRS? drs)
    {
        if (_drs is not null)
        {
            _drs.DrsEngagedEvent -= OnDRSEngaged;
            _drs.DrsDisengagedEvent -= OnDRSDisengaged;
        }
        _drs = drs;
        _isDRSEngaged = false;
        if (drs is null)
            return;
        drs.DrsEngagedEvent += OnDRSEngaged;
        drs.DrsDisengagedEvent += OnDRSDisengaged;
    }

    /// <param name="gap">Seconds by which the rival leads. Between the two thresholds the boost keeps its state.</param>
    internal void UpdateForGap(float gap)
    {
        CatchUpBoostSettings settings = CatchUpBoostSettings.Instance;
        if (_catchUpBoostEngaged)
        {
            if (gap < settings.GapToDisableBoostInSeconds)
                DisengageCatchUpBoost();
        }
        else if (!_isDRSEngaged && gap > settings.GapToEnableBoostInSeconds)
        {
            _catchUpBoostEngaged = true;
            SetScales(settings.AeroDampingCoefficient, settings.AeroLoadCoefficient, settings.ExtraTorqueScale);
        }
    }

    private void OnDRSEngaged()
    {
        _isDRSEngaged = true;
        _catchUpBoostEngaged = false;
    }

    private void OnDRSDisengaged()
    {
        _isDRSEngaged = false;
        UpdateCatchUpBoost();
    }

    private void SetScales(float aeroDamping, float aeroLoad, float torque)
    {
        if (_vehicleDynamics is not { } car || car == null)
            return;
        car.FourWheelElement.ExtraAeroDampingScale = aeroDamping;
        car.FourWheelElement.ExtraAeroLoadScale = aeroLoad;
        car.Engine.ExtraTorqueScale = torque;
    }
}
