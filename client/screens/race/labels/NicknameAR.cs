/*
 * Keeps a name label on a car readable by turning it towards the viewer and scaling it with
 * distance. Init binds the label to a car and has to come first, as OnFrame does nothing without
 * VehicleActor. OnFrame then refreshes direction, rank and scale. IsInDisplayZone tells whether
 * the camera is in range and leaves it to the caller to start the fades.
 */
using Vehicle;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Race;
using Zorvik.UI;

/// <summary>Names the driver of a car that isn't far away.</summary>
public class NicknameAR : IOpponentAR
{
    [Authored(Optional = true)] internal Image? _flag;

    /// <summary>Metres to the camera: a label comes nearer than the first, and goes only beyond the second.</summary>
    [Authored] internal float _fadeInDistance = 60f, _fadeOutDistance = 70f;
    [Authored] internal float _minDisplayDistance = 2f, _minScaleDistance = 10f;
    [Authored] internal float _minScale = 1f, _maxScale = 10f;
    [Authored] internal Transform _rootTransform = null!;
    [Authored] internal bool _autoScale = true;

    private float _distanceToCamera;
    private int _currentFrame = -1;

    public Actor? VehicleActor { get; set; }
    public int RaceRank => VehicleActor?.RaceRanking ?? -1;

    public virtual void Init(RacerView? racerView, Actor vehicleActor, KivoRacerPilot? pilot)
    {
        Init(racerView);
        VehicleActor = vehicleActor;
        UpdateName();
        LoadFlag(pilot?.CountryCode ?? "");
        CheckOrientation();
    }

    public virtual void UpdateName()
    {
        if (_nickname is not null) _nickname.Text = Label.WithoutTags(RetrieveNickname(VehicleActor!));
    }

    /// <summary>Near enough to appear, or to stay.</summary>
    public virtual bool IsInDisplayZone()
    {
        // Two limits stop flicker at the edge: at 65 m a hidden label stays hidden (65 isn't below
        // 60), while a visible one stays (65 is below 70).
        float limit = FadeState is State.FadingOut or State.Disabled ? _fadeInDistance : _fadeOutDistance;
        float distance = GetDistanceToCamera();
        return distance < limit && distance > _minDisplayDistance;
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!IsActive || VehicleActor is null || RaceMode is null || FadeState == State.Disabled) return;
        CheckOrientation();
        SetRank(VehicleActor.RaceRanking);
        if (_autoScale) _rootTransform.LocalScale = Vector3.One * FindScale();
    }

    /// <summary>Nobody reads mirrored letters.</summary>
    protected void CheckOrientation()
    {
        // After the half turn the two directions agree, so the next frame doesn't turn the label
        // back.
        if (CurrentCamera is { } camera && Vector3.Dot(Transform.Forward, camera.Transform.Forward) < 0f)
            Transform.LocalEulerAngles += new Vector3(0f, 180f, 0f);
    }

    private float FindScale()
    {
        float distance = GetDistanceToCamera();
        // With the default values, 35 m is halfway from 10 to 60, so the scale is halfway from 1
        // to 10, which is 5.5.
        return distance < _minScaleDistance ? _minScale
            : Maths.Lerp(_minScale, _maxScale, Maths.InverseLerp(_minScaleDistance, _fadeInDistance, distance));
    }

    private float GetDistanceToCamera()
    {
        // IsInDisplayZone and FindScale can both ask in one frame, so the distance is measured
        // once per frame. Without a camera it is float.MaxValue, which keeps the label out of the
        // display zone.
        if (_currentFrame == Clock.FrameCount) return _distanceToCamera;
        _currentFrame = Clock.FrameCount;
        return _distanceToCamera = CurrentCamera is { } camera ? Vector3.Distance(Transform.Position, camera.Transform.Position) : float.MaxValue;
    }

    private void LoadFlag(string countryCode)
    {
        if (_flag is null) return;
        ResourceFlag? flag = DatabaseManager.TryGetInstance?.GetDataAsset<FlagDatabase>()?.GetFlagByCountryCode(countryCode);
        _flag.SceneObject.SetActive(flag is not null);
        if (flag is not null) UIHelpers.LoadImage(flag.Path, _flag, null, GetType());
    }
}
