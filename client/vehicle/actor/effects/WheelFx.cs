/*
 * Shows dust, tyre smoke and skid marks for one wheel, depending on the ground below it and on how
 * it slides. VehicleFx creates the object, then has CreateParticleSystems fill the two
 * dictionaries with effects by material, and calls _UpdateFx each frame. That method first picks
 * the effects for the current ground, then sets their strength from speed and slide, and finally
 * moves the skid mark renderer. The pause and clear methods work on the same chosen effects.
 */
using Zorvik.Common;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Vehicle;

/// <summary>Particles and skid marks of one wheel.</summary>
internal sealed class WheelFx
{
    private const string GroundHotspot = "H_Fx_TireTouch";
    private const string DriftHotspot = "H_Fx_RotorCenter";

    /// <summary>The sideways speed in m/s at which a tyre drifts.</summary>
    private const float MinDriftVelocity = 10f;

    /// <summary>The speed in m/s at which the most dust flies up.</summary>
    private const float FullDustVelocity = 22f;

    private const float MinSlipRatio = 0.1f;

    /// <summary>Height of skid marks above the road in metres, so that the road doesn't hide them.</summary>
    private const float SkidmarkHeight = 0.012f;

    /// <summary>The width of skid marks, as a fraction of the tyre's width.</summary>
    private const float TreadWidthRatio = 0.84f;

    /// <summary>The fraction by which particles can be darker than the ground.</summary>
    private const float ParticleDarkening = 0.4f;

    private readonly VehicleFx _owner;
    private readonly Dynamics _dynamics;
    private readonly Wheel _wheel;
    private readonly Transform? _groundFxHotspot;
    private readonly Transform? _driftFxHotspot;
    private readonly Dictionary<string, SurfaceFx> _groundFxByMaterial = [];
    private readonly Dictionary<string, SurfaceFx> _driftFxByMaterial = [];
    private readonly SkidmarksRenderer? _skidmarks;
    /// <summary>
    /// Falls back to the renderer in _skidmarks if there is no off-road one, so it is non-null
    /// whenever _skidmarks is.
    /// </summary>
    private readonly SkidmarksRenderer? _offRoadSkidmarks;
    private readonly Interpolator? _skidmarksAlphaByDriftCoefInterpolator;
    private SurfaceFx? _groundFx;
    private SurfaceFx? _driftFx;
    private SkidmarksRenderer? _currentSkidmarks;
    /// <summary>
    /// Material name for which _groundFx and _driftFx were chosen. Null in the air, without
    /// material data and after a clear.
    /// </summary>
    private string? _groundMaterial;

    public WheelFx(Wheel wheel, VehicleFx owner, Dynamics dynamics)
    {
        _wheel = wheel;
        _owner = owner;
        _dynamics = dynamics;
        _groundFxHotspot = GetWheelGroundFxHotspot(wheel);
        _driftFxHotspot = GetWheelDriftFxHotspot(wheel);
        // Returning here leaves the renderers and the curve null, which the other methods accept:
        // no marks are drawn and the opacity isn't remapped.
        if (RaceFxManager.GetMostSpecialized() is null)
        {
            Log.Info("Wheel fx are here, but there is no RaceFxManager, so there won't be any Fx !");
            return;
        }
        if (_groundFxHotspot is not null && !owner.NoSkidmarks)
        {
            _currentSkidmarks = _skidmarks = InstantiateSkidmarks(RaceFxManager.GetSkidmarksRenderer());
            _offRoadSkidmarks = InstantiateSkidmarks(RaceFxManager.GetOffRoadSkidmarksRenderer()) ?? _skidmarks;
        }
        _skidmarksAlphaByDriftCoefInterpolator = RaceFxManager.GetSkidmarksAlphaByDriftCoefInterpolator();
    }

    /// <summary>Updates the wheel's particles and skid marks. Called once per frame.</summary>
    public void _UpdateFx()
    {
        // Has to come first, so that the calls below play the effects of the current ground.
        UpdateGroundType();
        bool isRolling = _wheel.IsOnGround && !_wheel.IsJointBroken;
        // The cast throws for dynamics that aren't CarDynamics, so the update works for cars
        // alone.
        float slide = TyreSlide.GetSlide(_wheel, (CarDynamics)_dynamics);
        // At 11 m/s with a slide of 0.5 the share is (11 + 4) / 22, about 0.68. Sliding thus
        // raises more dust at the same speed.
        if (isRolling && !_dynamics.IsMovingSlowly)
            _groundFx?.Play(Maths.Clamp01((_dynamics.Velocity.Length + slide * 8f) / FullDustVelocity));
        else
            _groundFx?.Stop();
        // Smoke begins at a slide just above 0.28 and is full from about 0.91. A slide of 0.5
        // gives 0.35.
        float smoke = Maths.Clamp01(slide * 1.6f - 0.45f);
        if (isRolling && smoke > 0f && (_wheel.IsSlippingLaterally || _wheel.IsSlippingLongitudinally))
            _driftFx?.Play(smoke);
        else
            _driftFx?.Stop();
        // An alpha of 0 goes through the same method, because that is what ends a mark when the
        // wheel lifts off or breaks.
        if (_skidmarks is not null)
            UpdateSkidmarks(isRolling ? ComputeSkidmarksAlpha() : 0f);
    }

    public void CreateParticleSystems(IReadOnlyCollection<string> materials)
    {
        var templates = new Dictionary<string, ParticleSystem>();
        if (!_owner.NoGroundFx && _groundFxHotspot is not null)
        {
            RaceFxManager.FillMaterialGroundFxMap(templates);
            SurfaceFx.AddMissing(_groundFxByMaterial, templates, materials, _groundFxHotspot);
            // Colours are set again on all ground effects, also on those from earlier calls. The
            // test is case-sensitive, and materials without "Gravel" in their name take the verge
            // colour. If the scene has no GroundColors, nothing is recoloured.
            if (Scenes.FindComponent<GroundColors>() is { } ground)
                foreach ((string material, SurfaceFx effect) in _groundFxByMaterial)
                    SetColor(effect.Particles, material.Contains("Gravel", StringComparison.Ordinal) ? ground.Gravel : ground.Verge);
        }
        if (_owner.NoDriftFx || _driftFxHotspot is null)
            return;
        // The dictionary is reused, and without this the ground templates would also be offered as
        // drift effects.
        templates.Clear();
        RaceFxManager.FillMaterialDriftFxMap(templates);
        SurfaceFx.AddMissing(_driftFxByMaterial, templates, materials, _driftFxHotspot);
    }

    public void _ClearFx(bool onlySkidmarks)
    {
        if (!onlySkidmarks)
        {
            _groundFx?.Stop(clear: true);
            _driftFx?.Stop(clear: true);
            // Forgetting the material makes the next UpdateGroundType choose the effects again. If
            // the name stayed, it would match the unchanged ground and both effects would remain
            // null.
            _groundMaterial = null;
            _groundFx = null;
            _driftFx = null;
        }
        ReadOnlySpan<SkidmarksRenderer?> skidmarkRenderers = [_skidmarks, _offRoadSkidmarks];
        foreach (SkidmarksRenderer? marks in skidmarkRenderers)
        {
            marks?.Stop();
            marks?.Clear();
        }
    }

    public void _PauseGame()
    {
        if (_groundFx is { Particles.IsPlaying: true })
            _groundFx.Particles.Pause();
        if (_driftFx is { Particles.IsPlaying: true })
            _driftFx.Particles.Pause();
    }

    public void _ResumeGame()
    {
        if (_groundFx is { Particles.IsPaused: true })
            _groundFx.Particles.Play();
        if (_driftFx is { Particles.IsPaused: true })
            _driftFx.Particles.Play();
    }

    // Positions at which the wheel's particles start. Null if the wheel's model has none.
    public static Transform? GetWheelGroundFxHotspot(Wheel wheel) => FindHotspot(wheel, GroundHotspot, "ground");

    public static Transform? GetWheelDriftFxHotspot(Wheel wheel) => FindHotspot(wheel, DriftHotspot, "drift");

    /// <summary>Returns the opacity of a skid mark, from 0 to 1.</summary>
    internal static float ComputeSkidmarksAlpha(
        float lateralVelocity,
        float driftCoefficient,
        float slipRatio,
        bool isPulling,
        bool isBraking
    )
    {
        // Beyond 10 m/s sideways in either direction, a coefficient of 0.1 gives 0.4. A slip ratio
        // of 0.2 while pulling adds 0.6, so together they reach 1. The slip part starts at about
        // 0.3 and not at 0, as its factor applies to the whole ratio.
        float drift = MathF.Abs(lateralVelocity) > MinDriftVelocity ? MathF.Max(0f, 5f * MathF.Abs(driftCoefficient) - 0.1f) : 0f;
        float slip =
            slipRatio > MinSlipRatio && isPulling ? 3f * slipRatio
            : slipRatio < -MinSlipRatio && isBraking ? -3f * slipRatio
            : 0f;
        return Maths.Clamp01(drift + slip);
    }

    private float ComputeSkidmarksAlpha()
    {
        float alpha = ComputeSkidmarksAlpha(
            _wheel.LateralVelocity,
            _wheel.DriftCoefficient,
            _wheel.SlipRatio,
            isPulling: _wheel.DrivenCoefficient > 0f && _dynamics.Engine.IsActive,
            isBraking: _dynamics.BrakingControl.IsActive
        );
        return _skidmarksAlphaByDriftCoefInterpolator is { } curve ? curve.GetInterpolatedValue(alpha) : alpha;
    }

    private void UpdateSkidmarks(float alpha)
    {
        if (alpha <= 0f)
        {
            _skidmarks!.Stop();
            _offRoadSkidmarks!.Stop();
            _currentSkidmarks = _skidmarks;
            return;
        }
        // Paved surfaces get rubber marks, soft ground gets ruts.
        bool isSoft = _wheel.IsOnOffRoad || _wheel.GroundMaterialData is { MaterialCategory: TrackMaterialCategory.RoadSide };
        SkidmarksRenderer skidmarks = isSoft ? _offRoadSkidmarks! : _skidmarks!;
        // Stops the other renderer when the ground changes, so that two marks don't grow at once.
        if (!ReferenceEquals(skidmarks, _currentSkidmarks))
            _currentSkidmarks?.Stop();
        _currentSkidmarks = skidmarks;
        Vector3 up = _wheel.Ground.Normal;
        skidmarks.Transform.SetPositionAndRotation(
            _wheel.Ground.ClosestPoint(_wheel.Position) + up * SkidmarkHeight,
            Quaternion.LookRotation(_wheel.Longitudinal, up)
        );
        skidmarks.Play();
        skidmarks.CurrentAlpha = alpha;
    }

    private void UpdateGroundType()
    {
        string? material = _wheel.IsOnGround ? _wheel.GroundMaterialData?.MaterialName : null;
        if (material != _groundMaterial)
            GroundChanged(material);
    }

    private void GroundChanged(string? material)
    {
        Exchange(ref _groundFx, _groundFxByMaterial);
        Exchange(ref _driftFx, _driftFxByMaterial);
        _groundMaterial = material;

        void Exchange(ref SurfaceFx? current, Dictionary<string, SurfaceFx> effects)
        {
            // A dictionary lookup with a null key would throw, hence the check. Unknown materials
            // also give null, so the wheel shows no such effect on them.
            SurfaceFx? next = material is null ? null : effects.GetValueOrDefault(material);
            if (!ReferenceEquals(next, current))
                current?.Stop();
            current = next;
        }
    }

    private static Transform? FindHotspot(Wheel wheel, string name, string purpose)
    {
        if (wheel.Transform is not { } place)
            return null;
        if (place.FindChildRecursively(name, allowIncompleteName: true) is { } hotspot)
            return hotspot;
        Log.Error($"Hotspot for {purpose} Fx was not found ! {place.SceneObject} must have a child transform named \"{name}\"");
        return null;
    }

    private SkidmarksRenderer? InstantiateSkidmarks(SkidmarksRenderer? template)
    {
        if (template is null)
            return null;
        SkidmarksRenderer marks = EngineObject.Clone(template, _groundFxHotspot);
        marks.MarksWidth = _wheel.Width * TreadWidthRatio;
        return marks;
    }

    /// <summary>
    /// Passes the ground colour and one that is 40% closer to black: a channel of 0.5 becomes 0.3
    /// in the darker one.
    /// </summary>
    private static void SetColor(ParticleSystem effect, Color ground) =>
        effect.SetStartColors(ground, Color.Lerp(ground, Color.Black, ParticleDarkening));
}
