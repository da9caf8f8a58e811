using Vehicle;
using Zorvik.Graphics;
using Zorvik.TrackCommon;
using Zorvik.Vehicle;

namespace Zorvik.UI.RaceHUD;

/// <summary>
/// Shows the track around the player from above, with all cars. The map's objects don't move. Their materials get a new view matrix each frame.
/// </summary>
public sealed class MiniMapRenderer : ICameraListener, IRacerViewUI
{
    public enum RenderMode
    {
        /// <summary>The player's car points up.</summary>
        TwoDimensions = 0,

        /// <summary>The direction of the track points up.</summary>
        ThreeDimensions = 1,
    }

    private const int FilterOrder = 100;
    private const int PlayerQueue = SceneQueues.MinimapPlayer;
    private const int OpponentQueue = SceneQueues.MinimapPlayer - 1;

    /// <summary>Properties of the shader that all three materials use.</summary>
    public static class Uniforms
    {
        public static readonly PropertyId ScaleFactorProperty = "_globalScaleFactor";
        public static readonly PropertyId CustomMatrixProperty = "_customUserMatrix";
        public static readonly PropertyId BlurSizeProperty = "_blurAreaSize";
        public static readonly PropertyId BoxCenterProperty = "_boxCenter";
        public static readonly PropertyId BoxSizeProperty = "_boxSize";
    }

    /// <summary>The only camera that renders the map; null for all cameras. Not needed if there is a <see cref="_mapCamera"/>.</summary>
    [Authored]
    internal Camera? _targetCamera;

    /// <summary>The map's own camera, which renders nothing else. In local multiplayer, each player's map has one.</summary>
    [Authored]
    internal Camera? _mapCamera;

    [Authored]
    internal RenderMode _renderMode;

    [Authored]
    internal Material _ghostMaterial = null!;

    [Authored]
    internal Material _playerMaterial = null!;

    [Authored]
    internal Material _trackMaterial = null!;

    /// <summary>Visible length of the road in each direction, in units of 64 m.</summary>
    [Authored]
    internal int _blockVisibility = 10;

    [Authored]
    internal int _stepByBlock = 10;

    // In metres.
    [Authored]
    internal float _ghostScale = 15f;

    [Authored]
    internal float _playerScale = 30f;

    // The map's scale at top speed: one metre as a fraction of the screen's height. The second value is a factor for a standing car.
    [Authored]
    internal float _worldToScreenRatio = 0.0035f;

    [Authored]
    internal float _lowSpeedScaleRatio = 1.1f;

    // Position and size as fractions of the screen.
    [Authored]
    internal Vector2 _center = new(0.05f, 0.55f);

    [Authored]
    internal Vector2 _size = new(0.2f, 0.25f);

    [Authored]
    internal float _blurSize = 0.2f;

    [Authored]
    internal float _bendAngle = 45f;

    private readonly Vector3LowPassFilter _playerForwardFilter = new(FilterOrder);
    private Actor? _actor;
    private IRaceMode? _raceMode;
    private Dynamics? _playerVehicleDynamics;
    private Matrix4x4 _bendMatrix;
    private ITrackPreviewMeshGenerator? _trackGenerator;
    private MiniMapOpponentGenerator? _opponentGenerator;
    private SceneObject? _trackSceneObject;
    private SceneObject? _playerSceneObject;
    private SceneObject? _opponentsSceneObject;
    private Material? _trackMaterialInstance;
    private Material? _playerMaterialInstance;
    private Material? _opponentMaterialInstance;

    public Vector2 Center
    {
        get => _center;
        set => _center = value;
    }

    public override GraphicParadigm GetParadigm() => GraphicParadigm.All;

    public void Init(RacerView view) => _actor = view.Racer?.Actor;

    public override void BeforeCullingCamera(Camera camera)
    {
        bool isActive = (_targetCamera == null || ReferenceEquals(_targetCamera, camera)) && _raceMode is not { IsInCinematic: true };
        SetActiveSceneObject(_trackSceneObject, isActive);
        SetActiveSceneObject(_playerSceneObject, isActive);
        SetActiveSceneObject(_opponentsSceneObject, isActive);
    }

    /// <summary>Initializes the map once. Called until there is a race with a car to follow.</summary>
    public void InitializeMiniMap()
    {
        if (
            _playerVehicleDynamics is not null
            || GameManager.TryGetInstance?.CurrentGameMode is not IRaceMode { CurrentState: IGameMode.State.Active } race
            || GetActor(race) is not { HasDynamics: true } player
        )
            return;
        _raceMode = race;
        _playerVehicleDynamics = player.Dynamics;
        CreateTrack();
        CreatePlayer();
        CreateOpponents(race);
        // Render the hidden map once now, so that its first frame doesn't delay the start of the race.
        DrawWarmUp.Run(
            new[] { _trackSceneObject, _playerSceneObject, _opponentsSceneObject }
                .OfType<SceneObject>()
                .Select(static part => part.GetComponent<MeshRenderer>()!)
        );
        _bendMatrix = GetBendMatrix();
        HandleRaceRestartEvent();
        race.RestartRaceEvent += HandleRaceRestartEvent;
        if (Zorvik.Race.Rewind.TryGetInstance is { } rewind)
            rewind.RewindStartEndEvent += HandleRewindStartEndEvent;
    }

    public Actor? GetActor(IRaceMode raceMode) => _actor ?? raceMode.MainRacer?.Actor;

    public Matrix4x4 GetBendMatrix() => Matrix4x4.Rotate(Quaternion.Euler(new Vector3(Maths.Clamp(_bendAngle, 0f, 90f), 0f, 0f)));

    /// <summary>Returns the direction of the track at the car's position, or zero if the car has no position on the racing line.</summary>
    public Vector3 GetCurrentTrackTangent() =>
        _playerVehicleDynamics?.RacingLineAnalyzer is { } analyzer && analyzer.TryGetInterpolatedForward(out Vector3 forward)
            ? forward
            : Vector3.Zero;

    /// <summary>Returns whether the sides of the track are drawn like the road, because cars can drive on them.</summary>
    public static bool RoadSidesAsRoad() => RoadInfoHelper.GetRoadInfo(CurrentTrack.SubEnvironment).RoadSidesAsRoad;

    protected override void OnFrame()
    {
        if (_playerVehicleDynamics is null)
            InitializeMiniMap();
        if (_playerVehicleDynamics is not { } player)
            return;
        _trackGenerator?.Update(player.Position);
        _playerForwardFilter.AddValue(GetCurrentTrackTangent());
        _opponentGenerator?.Update();
        if (_renderMode == RenderMode.ThreeDimensions)
            UpdateThreeDimensions(player);
        else
            UpdateTwoDimensions(player);
        UpdateScale(player);
    }

    protected override void OnDestroy()
    {
        if (_raceMode != null)
            _raceMode.RestartRaceEvent -= HandleRaceRestartEvent;
        if (Zorvik.Race.Rewind.TryGetInstance is { } rewind)
            rewind.RewindStartEndEvent -= HandleRewindStartEndEvent;
        _trackGenerator?.Clear();
        foreach (SceneObject? part in new[] { _trackSceneObject, _playerSceneObject, _opponentsSceneObject })
            ClearSceneObject(part);
        _playerForwardFilter.Destroy();
        _raceMode = null;
        _playerVehicleDynamics = null;
        _trackGenerator = null;
        _opponentGenerator = null;
        base.OnDestroy();
    }

    private void CreateTrack()
    {
        _trackGenerator = CurrentTrack.CreateMiniMapRenderer(_blockVisibility);
        if (_trackGenerator?.GenerateMesh(_stepByBlock, RoadSidesAsRoad(), fixedRoadWidth: -1f) is { } roads)
            _trackSceneObject = CreateSceneObject("Track", roads, _trackMaterial, out _trackMaterialInstance);
    }

    private void CreatePlayer()
    {
        _playerSceneObject = CreateSceneObject(
            "Player",
            MiniMapOpponentGenerator.MakeSquares(1, _playerScale),
            _playerMaterial,
            out _playerMaterialInstance
        );
        _playerMaterialInstance.Queue = PlayerQueue;
    }

    /// <summary>Creates the markers of the opponents. Cars that join later aren't shown.</summary>
    private void CreateOpponents(IRaceMode raceMode)
    {
        Transform[] others = GetOpponentsTransform(raceMode.RetrieveRacingActors(), GetActor(raceMode));
        if (others.Length == 0)
            return;
        _opponentGenerator = new MiniMapOpponentGenerator(others, _ghostScale);
        _opponentsSceneObject = CreateSceneObject("Ghosts", _opponentGenerator.Mesh, _ghostMaterial, out _opponentMaterialInstance);
        _opponentMaterialInstance.Queue = OpponentQueue;
    }

    private static Transform[] GetOpponentsTransform(IEnumerable<Actor> actors, Actor? playerActor) =>
        [.. actors.Where(car => !ReferenceEquals(car, playerActor)).Select(static car => car.Transform)];

    /// <summary>Creates an object for a mesh. Its bounds are centred on the world's origin, where the map's camera looks.</summary>
    private SceneObject CreateSceneObject(string name, Mesh mesh, Material material, out Material look)
    {
        mesh.Bounds = new Bounds(Vector3.Zero, mesh.Bounds.Size);
        var part = new SceneObject(name) { Layer = SceneLayers.Minimap };
        part.AddComponent<MeshFilter>().SharedMesh = mesh;
        var renderer = part.AddComponent<MeshRenderer>();
        renderer.SharedMaterial = material;
        renderer.OnlyCamera = _mapCamera;
        look = renderer.Material!;
        SetMaterialCommonParameters(look);
        return part;
    }

    private static void ClearSceneObject(SceneObject? part)
    {
        if (part != null)
            Destroy(part);
    }

    private static void SetActiveSceneObject(SceneObject? part, bool isActive)
    {
        if (part != null && part!.ActiveSelf != isActive)
            part.SetActive(isActive);
    }

    private void SetMaterialCommonParameters(Material material)
    {
        material.SetVector(Uniforms.BoxCenterProperty, new Vector4(_center.X, _center.Y, 0f, 0f));
        material.SetVector(Uniforms.BoxSizeProperty, new Vector4(_size.X, _size.Y, 0f, 0f));
        material.SetFloat(Uniforms.BlurSizeProperty, _blurSize);
    }

    private void HandleRewindStartEndEvent(bool started, int rewindsLeft, bool rewindConsumed)
    {
        if (!started)
            HandleRaceRestartEvent();
    }

    private void HandleRaceRestartEvent() => _playerForwardFilter.Clear(GetCurrentTrackTangent());

    private void UpdateTwoDimensions(Dynamics player)
    {
        Matrix4x4 view = _bendMatrix * Matrix4x4.Compose(player.Position, FindYaw(player), Vector3.One).Inverse;
        _trackMaterialInstance?.SetMatrix(Uniforms.CustomMatrixProperty, view);
        _opponentMaterialInstance?.SetMatrix(Uniforms.CustomMatrixProperty, view);
        _playerMaterialInstance!.SetMatrix(Uniforms.CustomMatrixProperty, _bendMatrix);
    }

    private void UpdateThreeDimensions(Dynamics player)
    {
        Vector3 way = _playerForwardFilter.IsValid ? _playerForwardFilter.FilteredValue : GetCurrentTrackTangent();
        Matrix4x4 turned = Matrix4x4.Identity;
        turned.SetExactUpIdealForward(Vector3.Up, (way with { Y = 0f }).Normalized);
        Matrix4x4 up = _bendMatrix * turned.Inverse;
        Matrix4x4 view = up * Matrix4x4.Translate(-player.Position);
        _trackMaterialInstance?.SetMatrix(Uniforms.CustomMatrixProperty, view);
        _opponentMaterialInstance?.SetMatrix(Uniforms.CustomMatrixProperty, view);
        _playerMaterialInstance!.SetMatrix(Uniforms.CustomMatrixProperty, up * Matrix4x4.Rotate(FindYaw(player)));
    }

    /// <summary>Shows more of the track at higher speeds.</summary>
    private void UpdateScale(Dynamics player)
    {
        float speed = player.VelocityFiltered.Length / MathF.Max(1f, player.MaxVelocity);
        float scale = Maths.Lerp(_lowSpeedScaleRatio, 1f, Maths.Clamp01(speed)) * _worldToScreenRatio;
        ReadOnlySpan<Material?> materials = [_trackMaterialInstance, _playerMaterialInstance, _opponentMaterialInstance];
        foreach (Material? look in materials)
            look?.SetFloat(Uniforms.ScaleFactorProperty, scale);
    }

    private static Quaternion FindYaw(Dynamics player)
    {
        Vector3 ahead = player.Transform.Forward;
        return Quaternion.Euler(new Vector3(0f, MathF.Atan2(ahead.X, ahead.Z) * Maths.ToDegrees, 0f));
    }
}
