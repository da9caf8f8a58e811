/*
 * Draws a tyre's mark as a chain of strips from a pool that is filled once. Play only asks for a
 * mark; OnLateFrame starts it, updates the busy strips and moves on to another strip when the
 * current one is full. BeginNextAvailableMesh picks that strip and takes the oldest one if none is
 * free. After Stop, OnLateFrame must keep running, because it updates the ended strips until they
 * report that they are available. The strips are created in OnFirstFrame and deleted in OnDestroy.
 */
using Skidmarks;

/// <summary>Draws the skid marks of one tyre on one kind of surface, at this object's position. The object's up axis is the surface normal.</summary>
public sealed class SkidmarksRenderer : Component
{
    /// <summary>
    /// Lower limits that the property setters apply. Values written straight to the internal fields
    /// don't pass through them.
    /// </summary>
    private const float MinWidth = 0.01f;
    private const float MinLifeTime = 0.01f;
    private const float LeastDeviation = 0.05f;
    private const float MinDistance = 0.01f;
    private const int MinPoints = 5;

    [Authored]
    internal Material? _material;

    [Authored]
    internal int _materialRenderQueue = 3000;

    // The width in metres and the lifetime in seconds.
    [Authored]
    internal float _marksWidth = 0.5f;

    [Authored]
    internal float _marksLifeTime = 5f;

    [Authored]
    internal float _marksFadeoutRatio = 0.1f;

    [Authored]
    internal int _maxMeshNumber = 10;

    [Authored]
    internal int _maxPointsPerMesh = 50;

    // The deviation in degrees and the distances in metres.
    [Authored]
    internal float _maxDeviationBetweenPoints = 2f;

    [Authored]
    internal float _minDistanceBetweenPoints = 0.1f;

    [Authored]
    internal float _maxDistanceBetweenPoints = 5f;

    /// <summary>
    /// The pool. _busyMeshRenderersIndex refers to strips by their index here, so their order must
    /// not change while any are in use.
    /// </summary>
    private readonly List<SkidmarksMeshRenderer> _meshRenderers = [];

    // The strips in use, the oldest first.
    private readonly List<int> _busyMeshRenderersIndex = [];
    private bool _playing;
    private bool _playingAsked;
    /// <summary>
    /// The position at the end of the last OnLateFrame. A new strip gets the movement since then.
    /// </summary>
    private Vector3 _lastPosition;
    private float _currentAlpha = 1f;

    public Material? Material
    {
        get => _material.Alive;
        set
        {
            _material = value;
            // The queue number is stored in the material, so a newly assigned material needs it
            // again.
            ApplyQueue();
        }
    }

    public int MaterialRenderQueue
    {
        get => _materialRenderQueue;
        set
        {
            _materialRenderQueue = value;
            ApplyQueue();
        }
    }

    public float MarksWidth
    {
        get => _marksWidth;
        set => _marksWidth = MathF.Max(MinWidth, value);
    }

    public float MarksLifeTime
    {
        get => _marksLifeTime;
        set => _marksLifeTime = MathF.Max(MinLifeTime, value);
    }

    /// <summary>The fraction of a point's lifetime that remains when the point starts to fade.</summary>
    public float MarksFadeoutRatio
    {
        get => _marksFadeoutRatio;
        set => _marksFadeoutRatio = Maths.Clamp01(value);
    }

    public int MaxMeshNumber
    {
        get => _maxMeshNumber;
        set => _maxMeshNumber = Math.Max(1, value);
    }

    public int MaxPointsPerMesh
    {
        get => _maxPointsPerMesh;
        set => _maxPointsPerMesh = Math.Max(MinPoints, value);
    }

    public float MaxDeviationBetweenPoints
    {
        get => _maxDeviationBetweenPoints;
        set => _maxDeviationBetweenPoints = MathF.Max(LeastDeviation, value);
    }

    public float MinDistanceBetweenPoints
    {
        get => _minDistanceBetweenPoints;
        set
        {
            // The two limits stay at least 0.01 m apart, so a high minimum pushes the maximum up:
            // 6 with a maximum of 5 makes the maximum 6.01.
            _minDistanceBetweenPoints = MathF.Max(MinDistance, value);
            _maxDistanceBetweenPoints = MathF.Max(_maxDistanceBetweenPoints, _minDistanceBetweenPoints + MinDistance);
        }
    }

    public float MaxDistanceBetweenPoints
    {
        get => _maxDistanceBetweenPoints;
        set
        {
            // The floor of 0.02 leaves room for a minimum of 0.01. A low maximum pulls the minimum
            // down: 0.05 with a minimum of 0.1 makes the minimum 0.04.
            _maxDistanceBetweenPoints = MathF.Max(2f * MinDistance, value);
            _minDistanceBetweenPoints = MathF.Min(_minDistanceBetweenPoints, _maxDistanceBetweenPoints - MinDistance);
        }
    }

    /// <summary>The opacity of new points, from 0 to 1.</summary>
    public float CurrentAlpha
    {
        get => _currentAlpha;
        set => _currentAlpha = value;
    }

    /// <summary>
    /// Already true between Play and the OnLateFrame that starts the mark.
    /// </summary>
    public bool isPlaying => _playing || _playingAsked;

    /// <summary>Starts a mark in the next <see cref="OnLateFrame"/>.</summary>
    public void Play()
    {
        // Repeated calls during a mark have no effect and don't start another strip.
        if (!_playing)
            _playingAsked = true;
    }

    /// <summary>Ends the mark. Existing parts stay until they have faded.</summary>
    public void Stop()
    {
        if (!_playing)
            return;
        _playing = false;
        _playingAsked = false;
        // The list can also hold strips that were full and have ended earlier, so EndMark may
        // reach a strip more than once.
        foreach (int index in _busyMeshRenderersIndex)
            _meshRenderers[index].EndMark();
    }

    public void Clear()
    {
        foreach (int index in _busyMeshRenderersIndex)
            _meshRenderers[index]._ClearMark();
        _busyMeshRenderersIndex.Clear();
    }

    protected override void OnFirstFrame()
    {
        ApplyQueue();
        for (int i = 0; i < _maxMeshNumber; i++)
            _meshRenderers.Add(new SkidmarksMeshRenderer(this));
        _lastPosition = Transform.Position;
    }

    protected override void OnLateFrame()
    {
        if (_playingAsked && !_playing)
        {
            _playing = true;
            _playingAsked = false;
            BeginNextAvailableMesh();
        }
        int i = 0;
        while (i < _busyMeshRenderersIndex.Count)
        {
            SkidmarksMeshRenderer strip = _meshRenderers[_busyMeshRenderersIndex[i]];
            strip._UpdateFx();
            if (strip._IsAvailable())
            {
                // The next strip moves into this place, so the index must not increase.
                _busyMeshRenderersIndex.RemoveAt(i);
                continue;
            }
            i++;
            if (!strip.Marking || !strip._IsMeshFull())
                continue;
            // The new strip is added at the end of the list, so this same loop also updates it in
            // this frame.
            strip.EndMark();
            int before = _busyMeshRenderersIndex.Count;
            BeginNextAvailableMesh();
            // If the oldest strip was removed for reuse, the others have moved up by one.
            if (_busyMeshRenderersIndex.Count == before)
                i--;
        }
        // Set last, because BeginNextAvailableMesh needs the position of the previous frame.
        _lastPosition = Transform.Position;
    }

    protected override void OnDestroy()
    {
        // This class made the strips with new, so it also has to delete them.
        foreach (SkidmarksMeshRenderer strip in _meshRenderers)
            strip.Delete();
        _meshRenderers.Clear();
        _busyMeshRenderersIndex.Clear();
    }

    private void BeginNextAvailableMesh()
    {
        // Start with the strip after the newest and wrap at the end: with 10 strips, 9 is followed
        // by 0.
        int next = _busyMeshRenderersIndex.Count == 0 ? 0 : (_busyMeshRenderersIndex[^1] + 1) % _maxMeshNumber;
        // Skip strips that are still busy. Without the test of the count, the search would never
        // end when all are busy.
        while (_busyMeshRenderersIndex.Count < _maxMeshNumber && _busyMeshRenderersIndex.Contains(next))
            next = (next + 1) % _maxMeshNumber;
        if (_busyMeshRenderersIndex.Count == _maxMeshNumber)
        {
            // None is free, so the oldest is cleared, even if it hasn't faded yet. It leaves the
            // front of the list because it is added again below as the newest.
            next = _busyMeshRenderersIndex[0];
            _meshRenderers[next]._ClearMark();
            _busyMeshRenderersIndex.RemoveAt(0);
        }
        Vector3 position = Transform.Position;
        _meshRenderers[next].BeginMark(position, position - _lastPosition, Transform.Up);
        _busyMeshRenderersIndex.Add(next);
    }

    private void ApplyQueue()
    {
        if (_material != null)
            _material.Queue = _materialRenderQueue;
    }
}
