using Vehicle;
using Zorvik.Graphics;
using Zorvik.TrackCommon;
using Zorvik.Vehicle;

namespace Zorvik.UI.RaceHUD;

/// <summary>
/// The road around the player from above, with him and everyone else. Its meshes never move: each frame their materials learn how the world
/// is turned under the player.
/// </summary>
public sealed class MiniMapRenderer : ICameraListener, IRacerViewUI
{
    public enum RenderMode
    {
        /// <summary>The player's car points up.</summary>
        TwoDimensions = 0,

        /// <summary>The road points up.</summary>
        ThreeDimensions = 1,
    }

    private const int FilterOrder = 100, PlayerQueue = SceneQueues.MinimapPlayer, OpponentQueue = SceneQueues.MinimapPlayer - 1;

    private static readonly PropertyId ScaleFactorProperty = "_globalScaleFactor", CustomMatrixProperty = "_customUserMatrix",
        BlurSizeProperty = "_blurAreaSize", BoxCenterProperty = "_boxCenter", BoxSizeProperty = "_boxSize";

    /// <summary>Without one every camera draws the map.</summary>
    [Authored(Optional = true)] internal Camera? _targetCamera;
    [Authored] internal RenderMode _renderMode;
    [Authored] internal Material _ghostMaterial = null!, _playerMaterial = null!, _trackMaterial = null!;

    /// <summary>How much road is shown, in units of 64 m.</summary>
    [Authored] internal int _blockVisibility = 10;
    [Authored] internal int _stepByBlock = 10;

    /// <summary>In metres.</summary>
    [Authored] internal float _ghostScale = 15f, _playerScale = 30f;

    /// <summary>The part of the screen's height that a metre takes at top speed, and how much more at a standstill.</summary>
    [Authored] internal float _worldToScreenRatio = 0.0035f, _lowSpeedScaleRatio = 1.1f;

    /// <summary>In parts of the screen.</summary>
    [Authored] internal Vector2 _center = new(0.05f, 0.55f), _size = new(0.2f, 0.25f);
    [Authored] internal float _blurSize = 0.2f, _bendAngle = 45f;

    private readonly Vector3LowPassFilter _playerForwardFilter = new(FilterOrder);
    private Actor? _actor;
    private IRaceMode? _raceMode;
    private Dynamics? _player;
    private Matrix4x4 _bendMatrix;
    private ITrackPreviewMeshGenerator? _trackGenerator;
    private MiniMapOpponentGenerator? _opponentGenerator;
    private SceneObject? _track, _playerMark, _opponents;
    private Material? _trackLook, _playerLook, _opponentLook;

    public Vector2 Center { get => _center; set => _center = value; }

    public override GraphicParadigm GetParadigm() => GraphicParadigm.All;

    public void Init(RacerView view) => _actor = view.Racer?.Actor;

    public override void BeforeCullingCamera(Camera camera)
    {
        bool isActive = (_targetCamera == null || ReferenceEquals(_targetCamera, camera)) && _raceMode is not { IsInCinematic: true };
        foreach (SceneObject? part in (ReadOnlySpan<SceneObject?>)[_track, _playerMark, _opponents])
            if (part != null && part.ActiveSelf != isActive) part.SetActive(isActive);
    }

    protected override void OnFrame()
    {
        if (_player is null && !TryInitialize()) return;
        _trackGenerator?.Update(_player!.Position);
        _playerForwardFilter.AddValue(FindRoadDirection());
        _opponentGenerator?.Update();
        if (_renderMode == RenderMode.ThreeDimensions) ShowRoadUp();
        else ShowCarUp();
        float speed = MathF.Abs(_player!.LongitudinalVelocity) / MathF.Max(1f, _player.MaxVelocity);
        float scale = Maths.Lerp(_lowSpeedScaleRatio, 1f, Maths.Clamp01(speed)) * _worldToScreenRatio;
        foreach (Material? look in (ReadOnlySpan<Material?>)[_trackLook, _playerLook, _opponentLook]) look?.SetFloat(ScaleFactorProperty, scale);
    }

    protected override void OnDestroy()
    {
        if (_raceMode != null) _raceMode!.RestartRaceEvent -= OnRaceRestarted;
        if (Zorvik.Race.Rewind.TryGetInstance is { } rewind) rewind.RewindStartEndEvent -= OnRewind;
        _trackGenerator?.Clear();
        foreach (SceneObject? part in (ReadOnlySpan<SceneObject?>)[_track, _playerMark, _opponents])
            if (part != null) Destroy(part);
        _playerForwardFilter.Destroy();
        (_raceMode, _player, _trackGenerator, _opponentGenerator) = (null, null, null, null);
        base.OnDestroy();
    }

    private bool TryInitialize()
    {
        if (GameManager.TryGetInstance?.CurrentGameMode is not IRaceMode { CurrentState: IGameMode.State.Active } race) return false;
        _actor ??= race.MainRacer?.Actor;
        if (_actor is not { HasDynamics: true }) return false;
        (_raceMode, _player) = (race, _actor.Dynamics);
        _bendMatrix = Matrix4x4.Rotate(Quaternion.Euler(new Vector3(Maths.Clamp(_bendAngle, 0f, 90f), 0f, 0f)));
        _trackGenerator = CurrentTrack.CreateMiniMapRenderer(_blockVisibility);
        if (_trackGenerator?.GenerateMesh(_stepByBlock, includeRoadSide: false, fixedRoadWidth: -1f) is { } roads)
            _track = Make("Track", roads, _trackMaterial, out _trackLook);
        _playerMark = Make("Player", MiniMapOpponentGenerator.MakeSquares(1, _playerScale), _playerMaterial, out _playerLook);
        _playerLook.Queue = PlayerQueue;
        Transform[] others = [.. race.RetrieveRacingActors().Where(car => !ReferenceEquals(car, _actor)).Select(static car => car.Transform)];
        if (others.Length > 0)
        {
            _opponentGenerator = new MiniMapOpponentGenerator(others, _ghostScale);
            _opponents = Make("Ghosts", _opponentGenerator.Mesh, _ghostMaterial, out _opponentLook);
            _opponentLook.Queue = OpponentQueue;
        }
        OnRaceRestarted();
        race.RestartRaceEvent += OnRaceRestarted;
        if (Zorvik.Race.Rewind.TryGetInstance is { } rewind) rewind.RewindStartEndEvent += OnRewind;
        return true;
    }

    /// <summary>Lies at the world's origin, where the map's camera looks, however far away the road is.</summary>
    private SceneObject Make(string name, Mesh mesh, Material material, out Material look)
    {
        mesh.Bounds = new Bounds(Vector3.Zero, mesh.Bounds.Size);
        var part = new SceneObject(name) { Layer = SceneLayers.Minimap };
        part.AddComponent<MeshFilter>().SharedMesh = mesh;
        var renderer = part.AddComponent<MeshRenderer>();
        renderer.SharedMaterial = material;
        look = renderer.Material!;
        look.SetVector(BoxCenterProperty, new Vector4(_center.X, _center.Y, 0f, 0f));
        look.SetVector(BoxSizeProperty, new Vector4(_size.X, _size.Y, 0f, 0f));
        look.SetFloat(BlurSizeProperty, _blurSize);
        return part;
    }

    private Vector3 FindRoadDirection() =>
        _player?.RacingLineAnalyzer is { } analyzer && analyzer.TryGetInterpolatedForward(out Vector3 forward) ? forward : Vector3.Zero;

    private void OnRewind(bool started, int rewindsLeft, bool rewindConsumed)
    {
        if (!started) OnRaceRestarted();
    }

    private void OnRaceRestarted() => _playerForwardFilter.Clear(FindRoadDirection());

    private void ShowCarUp()
    {
        Matrix4x4 view = _bendMatrix * Matrix4x4.Compose(_player!.Position, FindYaw(), Vector3.One).Inverse;
        _trackLook?.SetMatrix(CustomMatrixProperty, view);
        _opponentLook?.SetMatrix(CustomMatrixProperty, view);
        _playerLook!.SetMatrix(CustomMatrixProperty, _bendMatrix);
    }

    private void ShowRoadUp()
    {
        Vector3 way = _playerForwardFilter.IsValid ? _playerForwardFilter.FilteredValue : FindRoadDirection();
        Matrix4x4 turned = Matrix4x4.Identity;
        turned.SetExactUpIdealForward(Vector3.Up, (way with { Y = 0f }).Normalized);
        Matrix4x4 up = _bendMatrix * turned.Inverse, view = up * Matrix4x4.Translate(-_player!.Position);
        _trackLook?.SetMatrix(CustomMatrixProperty, view);
        _opponentLook?.SetMatrix(CustomMatrixProperty, view);
        _playerLook!.SetMatrix(CustomMatrixProperty, up * Matrix4x4.Rotate(FindYaw()));
    }

    private Quaternion FindYaw()
    {
        Vector3 ahead = _player!.Transform.Forward;
        return Quaternion.Euler(new Vector3(0f, MathF.Atan2(ahead.X, ahead.Z) * Maths.ToDegrees, 0f));
    }
}
