/*
 * Turns levels from 0 to 1 into the physical values of a vehicle. A change to the base levels or
 * to the additional level goes through UpdateCurDynamicSetting, which rebuilds the current levels
 * from the base levels, and then through TryUpdateDynamicSettings to ApplyDynamicSettings. That
 * method sets mass, inertia size and maximum speed and passes the levels on to engine, gearbox and
 * aero arguments. Until IsInitialized is true, levels are only stored, so TryUpdateDynamicSettings
 * has to be called once the vehicle is initialized. The start and end values are independent of
 * this path: changing one recalculates its own physical value at the level already held.
 */
using System.Diagnostics.CodeAnalysis;

namespace Zorvik.Vehicle;

/// <summary>The settings of a vehicle. Each value lies between a start and an end value, according to a level from 0 to 1.</summary>
public abstract partial class Dynamics
{
    private readonly DynamicSettings _dynamicSettings = new(0f);

    /// <summary>The levels that are applied: those of the settings plus <see cref="AdditionalDynamicSettingsLevel"/>.</summary>
    private readonly DynamicSettings _currentDynamicSettings = new(0f);

    /// <summary>
    /// Average that was last applied. Only ApplyDynamicSettings writes it, so it doesn't follow
    /// changes to the levels before the vehicle is initialized.
    /// </summary>
    private float _levelCoefficient;
    private float _additionalDynamicSettingsLevel;
    private float _massLevel;
    private float _inertiaTensorSizeLevel;
    private float _maxVelocityLevel;
    private float _startMass = 1f;
    private float _endMass = 1f;
    private Vector3 _startInertiaTensorSize = Vector3.One;
    private Vector3 _endInertiaTensorSize = Vector3.One;
    private float _startMaxVelocityInKmph;
    private float _endMaxVelocityInKmph;

    /// <summary>
    /// Average of the levels in <see cref="CurrentDynamicSettings"/>. Setting another value sets all levels of <see cref="DynamicSettings"/> to it.
    /// </summary>
    public float LevelCoefficient
    {
        get => _levelCoefficient;
        set
        {
            value = Maths.Clamp01(value);
            // Writing back the average that is already applied must not flatten the levels. With
            // an applied average of 0.5, setting 0.5 keeps a mix of high and low levels, whereas
            // setting 0.6 makes all of them 0.6.
            if (value != _levelCoefficient)
                _dynamicSettings.Set(value);
            UpdateCurDynamicSetting();
        }
    }

    /// <summary>Levels of all settings. The setter copies them. Null sets all levels to 0.</summary>
    [AllowNull]
    public DynamicSettings DynamicSettings
    {
        // This is the live object, not a copy. Changing a level through it has no effect on the
        // vehicle until UpdateCurDynamicSetting is called.
        get => _dynamicSettings;
        set
        {
            if (value is null)
                _dynamicSettings.Set(0f);
            else
                _dynamicSettings.Set(value);
            UpdateCurDynamicSetting();
        }
    }

    /// <summary>
    /// Derived values: UpdateCurDynamicSetting overwrites them from the base levels, so changes
    /// made directly to this object are lost.
    /// </summary>
    public DynamicSettings CurrentDynamicSettings => _currentDynamicSettings;

    /// <summary>Added to all levels.</summary>
    public float AdditionalDynamicSettingsLevel
    {
        get => _additionalDynamicSettingsLevel;
        set
        {
            if (_additionalDynamicSettingsLevel == value)
                return;
            // Stored without a limit, so it can be negative or greater than 1.
            _additionalDynamicSettingsLevel = value;
            UpdateCurDynamicSetting();
        }
    }

    public float MassLevel
    {
        get => _massLevel;
        set
        {
            _massLevel = Maths.Clamp01(value);
            // Linear between the two masses: with 1500 kg at the start, 1300 kg at the end and
            // level 0.5, the mass becomes 1400 kg. The end mass may be the smaller one.
            Mass = Utils.Lerp(_startMass, _endMass, _massLevel);
        }
    }

    /// <summary>Mass at the lowest level, in kg.</summary>
    public float StartMass
    {
        get => _startMass;
        set
        {
            _startMass = MathF.Max(Constants.Epsilon, value);
            // Assigning the unchanged level runs its setter again, which recalculates Mass from
            // the new limit. Without this, the old mass would remain until the next change of
            // level.
            MassLevel = _massLevel;
        }
    }

    public float EndMass
    {
        get => _endMass;
        set
        {
            _endMass = MathF.Max(Constants.Epsilon, value);
            MassLevel = _massLevel;
        }
    }

    public float InertiaTensorSizeLevel
    {
        get => _inertiaTensorSizeLevel;
        set
        {
            _inertiaTensorSizeLevel = Maths.Clamp01(value);
            // Each axis is interpolated separately: from (2, 1, 4) to (1.8, 1, 3.6), level 0.5
            // gives (1.9, 1, 3.8).
            InertiaTensorSize = _startInertiaTensorSize + (_endInertiaTensorSize - _startInertiaTensorSize) * _inertiaTensorSizeLevel;
        }
    }

    /// <summary>Size of a solid box with the same inertia, in metres.</summary>
    public Vector3 StartInertiaTensorSize
    {
        get => _startInertiaTensorSize;
        set
        {
            // Negative components become 0 one by one, so (-1, 2, 3) is stored as (0, 2, 3).
            // Unlike a mass, a component may be exactly 0.
            _startInertiaTensorSize = Vector3.Max(Vector3.Zero, value);
            InertiaTensorSizeLevel = _inertiaTensorSizeLevel;
        }
    }

    public Vector3 EndInertiaTensorSize
    {
        get => _endInertiaTensorSize;
        set
        {
            _endInertiaTensorSize = Vector3.Max(Vector3.Zero, value);
            InertiaTensorSizeLevel = _inertiaTensorSizeLevel;
        }
    }

    public float MaxVelocityLevel
    {
        get => _maxVelocityLevel;
        set
        {
            _maxVelocityLevel = Maths.Clamp01(value);
            MaxVelocityInKmph = ComputeMaxVelocityInKmph(_maxVelocityLevel);
        }
    }

    public float StartMaxVelocityInKmph
    {
        get => _startMaxVelocityInKmph;
        set
        {
            _startMaxVelocityInKmph = MathF.Max(Constants.Epsilon, value);
            MaxVelocityLevel = _maxVelocityLevel;
        }
    }

    public float EndMaxVelocityInKmph
    {
        get => _endMaxVelocityInKmph;
        set
        {
            _endMaxVelocityInKmph = MathF.Max(Constants.Epsilon, value);
            MaxVelocityLevel = _maxVelocityLevel;
        }
    }

    /// <summary>
    /// Only calculates and leaves the vehicle unchanged, so it can be used to preview a level. The
    /// level isn't clamped here; the MaxVelocityLevel setter does that before it calls this method.
    /// </summary>
    public float ComputeMaxVelocityInKmph(float maxVelocityLevel) =>
        Utils.Lerp(_startMaxVelocityInKmph, _endMaxVelocityInKmph, maxVelocityLevel);

    /// <summary>Applies the levels of the settings, increased by <see cref="AdditionalDynamicSettingsLevel"/>.</summary>
    public void UpdateCurDynamicSetting()
    {
        // Starting from the base levels each time keeps the addition from accumulating. If a base
        // level is 0.5 and the addition changes from 0.1 to 0.2, the 0.2 is added to 0.5, not to
        // the earlier 0.6.
        _currentDynamicSettings.Set(_dynamicSettings);
        _currentDynamicSettings.Add(_additionalDynamicSettingsLevel);
        TryUpdateDynamicSettings();
    }

    public bool TryUpdateDynamicSettings()
    {
        if (IsInitialized)
            ApplyDynamicSettings(_currentDynamicSettings);
        return IsInitialized;
    }

    public virtual void ApplyDynamicSettings(DynamicSettings settings)
    {
        // The field is written directly because the setter of LevelCoefficient calls
        // UpdateCurDynamicSetting, which would lead back here without end.
        _levelCoefficient = settings.Level;
        MassLevel = settings.MassLevel;
        InertiaTensorSizeLevel = settings.InertiaTensorSizeLevel;
        // No setting changes the maximum speed directly, because it results from power and drag.
        MaxVelocityLevel = 0f;
        _engine.SetDynamicSettings(settings);
        _gearBox.SetDynamicSettings(settings);
        RaiseAeroLevels(settings);
    }

    /// <summary>Returns the range of values of this vehicle's settings.</summary>
    public LevelingDataRange GetLevelingDataRange()
    {
        var range = new LevelingDataRange();
        UpdateLevelingDataRange(range);
        return range;
    }

    /// <summary>
    /// Copies the limits, not the values at the current level. An override should call this base
    /// method, or the mass, inertia, engine and gearbox entries won't be filled in.
    /// </summary>
    public virtual void UpdateLevelingDataRange(LevelingDataRange levelingDataRange)
    {
        levelingDataRange.StartMass = _startMass;
        levelingDataRange.EndMass = _endMass;
        levelingDataRange.StartInertiaTensorSize = _startInertiaTensorSize;
        levelingDataRange.EndInertiaTensorSize = _endInertiaTensorSize;
        _engine.UpdateLevelingDataRange(levelingDataRange);
        _gearBox.UpdateLevelingDataRange(levelingDataRange);
    }

    /// <summary>
    /// Without an override, a vehicle has no aerodynamic load at any speed.
    /// </summary>
    public virtual float ComputeAeroLoadInKg(float velocityInKmph) => 0f;

    private void RaiseAeroLevels(DynamicSettings settings)
    {
        _aeroEventArgs.DampingLevel = settings.AeroDampingLevel;
        _aeroEventArgs.LateralDampingLevel = settings.AeroLateralDampingLevel;
        _aeroEventArgs.LoadLevel = settings.AeroLoadLevel;
        _aeroEventArgs.GroundLoadLevel = settings.AeroGroundLoadLevel;
    }
}
