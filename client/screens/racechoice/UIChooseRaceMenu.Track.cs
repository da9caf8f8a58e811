using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.UI;

// Shows a model of the track, and a background for its road type.
public sealed partial class UIChooseRaceMenu
{
    public const string TrackLayer = "Track";
    public const float MinTrackScale = 0.5f;
    public const float MaxTrackScale = 20f;

    [Authored]
    internal SceneObject? _raceCamera;

    [Authored]
    internal Material? _trackMaterial;

    [Authored]
    internal Material? _shadowMaterial;

    [Authored]
    internal Material? _markerMaterial;

    [Authored]
    internal Material? _directionMaterial;

    [Authored]
    internal float _shadowOffset = 0.2f;

    [Authored]
    internal float _trackScale = 1f;

    /// <summary>Backward tilt of the model in degrees.</summary>
    [Authored]
    internal float _trackOrientation = 45f;

    // In metres on the track.
    [Authored]
    internal float _markersWidth = 30f;

    [Authored]
    internal float _directionWidth = 50f;

    [Authored]
    internal Vector3 _trackPreviewPosition = new(0f, 0.3f, 0f);

    // Background of the cars by road type.
    [Authored]
    internal Image? _imageCarBackground;

    [Authored]
    internal Sprite? _spriteCarBackgroundNormal;

    [Authored]
    internal Sprite? _spriteCarBackgroundOffRoad;

    [Authored]
    internal SceneObject? _panelOffRoadLogo;

    private UITrackPreview? _trackPreview;

    public void CreateTrackPreview(string levelName, float[] markersTime, bool isClosed, bool isReversed)
    {
        _trackPreview ??= new UITrackPreview();
        _trackPreview.Destroy();
        _trackPreview.Initialize(
            levelName,
            markersTime,
            isClosed,
            isReversed,
            _markersWidth,
            _directionWidth,
            Transform,
            _trackMaterial,
            _shadowMaterial,
            _markerMaterial,
            _directionMaterial
        );
        _trackPreview.SetLayer(TrackLayer);
        _trackPreview.Show();
    }

    public void UpdateTrackPreview()
    {
        float scale = Maths.Clamp(_trackScale, MinTrackScale, MaxTrackScale);
        _trackPreview?.SetTransformation(
            _trackPreviewPosition,
            Quaternion.Euler(_trackOrientation, 0f, 0f),
            scale,
            new Vector3(0f, 0f, _shadowOffset)
        );
    }

    public void ActiveCameras()
    {
        Show(_raceCamera, true);
        _trackPreview?.Show();
    }

    public void Uninitialize()
    {
        Show(_raceCamera, false);
        _trackPreview?.Destroy();
        UnPlugVehicleStatisticsLoaded();
    }

    public void InitCarBackground()
    {
        if (_currentRace?.GetRoadType() == RoadType.OffRoad)
            SetCarBackgroundOffRoad();
        else
            SetCarBackgroundNormal();
    }

    public void SetCarBackgroundOffRoad() => SetCarBackground(_spriteCarBackgroundOffRoad, isOffRoad: true);

    public void SetCarBackgroundNormal() => SetCarBackground(_spriteCarBackgroundNormal, isOffRoad: false);

    private void ShowTrack(MapRace race)
    {
        string level =
            MapElementCatalog.Current is { } map && map.ContainsTrack(race.TrackUID) ? map.FindTrack(race.TrackUID)!.LevelName : "";
        if (level.Length > 0)
            CreateTrackPreview(level, [.. race.MarkerTimes], race.MarkerTimes.Count - race.CheckpointCount < 2, race.ReverseTrack);
        else
            _trackPreview?.Destroy();
        InitCarBackground();
    }

    private void SetCarBackground(Sprite? ground, bool isOffRoad)
    {
        if (_imageCarBackground != null)
            _imageCarBackground.Sprite = ground;
        Show(_panelOffRoadLogo, isOffRoad);
    }
}
