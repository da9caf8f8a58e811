/*
 * Owns the mesh of the racing line, its buffers and its visibility. The constructor sizes the
 * buffers and subscribes to the analyzer, and TryUpdate then runs each frame: it counts down the
 * start delay, locates the first strip, looks for the next turn, clears passed strips, redraws and
 * uploads the mesh. Strips keep their place on the road while the car moves over them, because the
 * row shifts by whole periods and the ring buffer shifts with it. Destroy ends the subscription
 * and must be called when the line is no longer needed.
 */
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Vehicle;

/// <summary>The racing line as a row of strips on the road. The strips turn red where the car must brake.</summary>
public sealed partial class RacingLineMesh
{
    /// <summary>
    /// Order in each strip: near left, near right, far left, far right. Draw, the UVs and the
    /// triangles depend on it.
    /// </summary>
    private const int Corners = 4;
    private const float NotGiven = float.MaxValue;
    private const float FadeTimeAfterLeavingRoad = 3f;

    private readonly RacingLineDrawOptions _drawOptions;
    private readonly float _turnCurvatureCoefficient;
    private readonly float _turnMaxVelocityCoefficient;
    private readonly List<RacingLineDistanceRangeRatio>? _racingLineDistanceRangeRatios;
    private readonly Mesh _mesh = new("RacingLineMesh");
    private readonly Vector3[] _vertices;
    private readonly Color[] _colors;

    /// <summary>Urgency of braking at each strip, from 0 to 1. A ring buffer.</summary>
    private readonly float[] _images;
    /// <summary>
    /// Analyzer distance at creation. The strip pattern is counted from here.
    /// </summary>
    private readonly float _initialLength;
    private Dynamics? _dynamics;
    private RacingLineAnalyzer? _analyzer;
    /// <summary>
    /// Remaining fade in seconds. While it is positive, TryUpdate continues even if the object is
    /// inactive.
    /// </summary>
    private float _fadeTime;
    private float _startDelay;
    /// <summary>
    /// Ring buffer slot of the first strip in the previous update, or -1 before the first one.
    /// </summary>
    private int _previousFirstImageIndex = -1;

    public RacingLineMesh(
        Dynamics dynamics,
        RacingLineDrawOptions options,
        int layer,
        float turnCurvatureCoefficient,
        float turnMaxVelocityCoefficient,
        List<RacingLineDistanceRangeRatio>? ratios
    )
    {
        _dynamics = dynamics;
        _drawOptions = options;
        _racingLineDistanceRangeRatios = ratios;
        _turnCurvatureCoefficient = turnCurvatureCoefficient;
        _turnMaxVelocityCoefficient = turnMaxVelocityCoefficient;
        MeshSceneObject = new SceneObject("RacingLineMesh") { Layer = layer };
        MeshSceneObject.AddComponent<MeshFilter>().SharedMesh = _mesh;
        MeshSceneObject.AddComponent<MeshRenderer>().SharedMaterial = options.MeshMaterial;
        _analyzer = dynamics.RacingLineAnalyzer;
        if (_analyzer is not null)
            _analyzer.EventHandler += HandleAnalyzerEvent;
        _initialLength = _analyzer?.Distance ?? 0f;
        // The strip count is fixed here. Later changes to the lengths in the options move the
        // strips but do not add or remove buffer slots.
        int count = options.ImageCount;
        _images = new float[count];
        _vertices = new Vector3[count * Corners];
        _colors = new Color[count * Corners];
        ResetStartDelay();
        InitializeMesh();
    }

    public SceneObject MeshSceneObject { get; }
    public bool IsShown { get; private set; } = true;
    public bool CanShow => _drawOptions.Mode != RacingLineDrawMode.None;

    /// <summary>
    /// Only restarts the countdown. It does not hide a line that is already active.
    /// </summary>
    public void ResetStartDelay() => _startDelay = CanShow ? _drawOptions.FirstFadeInDelay : 0f;

    /// <summary>Shows or hides the line. It is always hidden during a rewind.</summary>
    public void ShowMesh(bool shown, float fadeTime)
    {
        if (_dynamics is { IsRewinding: true })
        {
            shown = false;
            fadeTime = 0f;
        }
        _fadeTime = fadeTime;
        // During the start delay the object stays inactive, but IsShown below keeps the request,
        // and Wait applies it when the delay ends.
        bool isAppearing = shown && _startDelay <= 0f;
        // A line that fades out must stay active until Fade has counted the time down.
        bool isFadingOut = !shown && fadeTime > 0f && MeshSceneObject.ActiveSelf;
        MeshSceneObject.SetActive(isAppearing || isFadingOut);
        IsShown = shown;
    }

    /// <summary>
    /// Unsubscribes so that the analyzer no longer calls this object. With both references cleared,
    /// later calls to TryUpdate return false.
    /// </summary>
    public void Destroy()
    {
        if (_analyzer is not null)
            _analyzer.EventHandler -= HandleAnalyzerEvent;
        if (MeshSceneObject != null)
            EngineObject.Destroy(MeshSceneObject);
        _analyzer = null;
        _dynamics = null;
    }

    /// <summary>Updates the line. Called once per frame. Returns false if there is nothing to draw.</summary>
    public bool TryUpdate(float timeStep)
    {
        if (!CanShow)
            return false;
        // Runs before the activity check, because it may activate the object.
        Wait(timeStep);
        if (!MeshSceneObject.ActiveSelf && _fadeTime <= 0f)
            return false;
        // An empty buffer must stop here, as the remainder by its length below would throw.
        if (_dynamics is not { } car || car.IsDestroyed || _analyzer is not { } analyzer || _images.Length == 0)
            return false;
        RacingLineDrawOptions options = _drawOptions;
        float driven = analyzer.Distance - _initialLength;
        // Starts one gap before the first strip, since Draw crosses a gap first. With a period of
        // 1.5 m and 4 m driven, the remainder is 1 m, so the default offset is -1 - 1 - 0.5 = -2.5
        // m.
        float offset = -(driven % options.Period) - options.InitialLengthOffset - options.ImageInterval;
        if (!analyzer.TryGetData(0f, ref offset, NotGiven, 0f, out Vector3 point, out RacingLineItem? item, out _) || item is null)
            return false;
        // The result can be ignored: without a turn, the braking distance is 0 and Draw aims for
        // no urgency.
        TryGetNextTurn(item, out float distanceToTurn, out float brakingDistance);
        // Goes up by one per period driven: 4 m at 1.5 m per strip gives slot 2, and 4.5 m gives
        // slot 3.
        int first = (int)MathF.Floor(MathF.Abs(driven) / options.Period) % _images.Length;
        ClearPassed(first);
        Fade(timeStep);
        // Must match the origin passed to Draw, which subtracts it from each vertex.
        MeshSceneObject.Transform.Position = car.Position;
        Draw(point, item, car.Position, first, distanceToTurn, brakingDistance, timeStep);
        _mesh.SetVertices(_vertices);
        _mesh.SetColors(_colors);
        _mesh.RecalculateBounds();
        return true;
    }

    private void InitializeMesh()
    {
        _mesh.MarkDynamic();
        _mesh.SetVertices(_vertices);
        _mesh.SetColors(_colors);
        // The first coordinate runs across the strip and the second along it, so corner 3 gets (1,
        // 1).
        _mesh.SetUv(
            0,
            (ReadOnlySpan<Vector2>)[.. Enumerable.Range(0, _vertices.Length).Select(static i => new Vector2(i % 2, i % Corners / 2))]
        );
        // Two triangles per strip, 0-3-1 and 0-2-3. The literal 4 must equal Corners. The indices
        // stay valid because only the vertices move.
        _mesh.SetTriangles([
            .. Enumerable
                .Range(0, _images.Length)
                .SelectMany(static i => new[] { 4 * i, 4 * i + 3, 4 * i + 1, 4 * i, 4 * i + 2, 4 * i + 3 }),
        ]);
        _mesh.RecalculateBounds();
    }

    private void Wait(float timeStep)
    {
        if (_startDelay <= 0f)
            return;
        _startDelay -= timeStep;
        if (_startDelay <= 0f)
            MeshSceneObject.SetActive(IsShown);
    }

    private void Fade(float timeStep)
    {
        // The fade time is not used up during the start delay.
        if (_fadeTime <= 0f || _startDelay > 0f)
            return;
        _fadeTime = MathF.Max(0f, _fadeTime - timeStep);
        if (IsShown)
            MeshSceneObject.SetActive(true);
        else if (_fadeTime == 0f)
            MeshSceneObject.SetActive(false);
    }

    /// <summary>Resets strips behind the car, which are reused at the far end.</summary>
    private void ClearPassed(int first)
    {
        if (_previousFirstImageIndex < 0)
            _previousFirstImageIndex = first;
        // Steps forward with wrap-around. Going from slot 98 to 1 of 100 clears 98, 99 and 0, so
        // the new strips at the far end start without urgency.
        while (_previousFirstImageIndex != first)
        {
            _images[_previousFirstImageIndex] = 0f;
            _previousFirstImageIndex = (_previousFirstImageIndex + 1) % _images.Length;
        }
    }

    private void HandleAnalyzerEvent(object sender, EventType eventType)
    {
        if (eventType is not (EventType.LeaveMainWay or EventType.RecoverMainWay) || !IsShown)
            return;
        // Hides the line at once, then requests it again with a new fade time.
        ShowMesh(false, 0f);
        ShowMesh(true, FadeTimeAfterLeavingRoad);
    }
}
