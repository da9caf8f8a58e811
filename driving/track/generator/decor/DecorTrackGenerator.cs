using System.Collections;
using System.Diagnostics;

namespace Zorvik.TrackNetwork.Generator;

/// <summary>
/// Hides the outer edges of the scenery on a new road. Replaces plains by cliffs or mountains where players could see below the scenery.
/// </summary>
[Storable]
public sealed partial class DecorTrackGenerator
{
    [Authored]
    internal bool _autoGenerate = true;

    [Authored]
    internal bool _enableSlopes = true;

    [Authored]
    internal bool _enablePop = true;

    [Authored]
    internal int _frontVisiblity = 13;

    [Authored]
    internal int _maxPixelCount = 10;

    [Authored]
    internal float _cameraHeight = 1.6f;

    [Authored]
    internal float _cameraRotationX = 10f;

    [Authored]
    internal float _holesHeight = 200f;

    [Authored]
    internal string _sideSlopeName = "Cliff";

    [Authored]
    internal string _sideMountainsName = "Mountain";

    [Authored]
    internal string _sidePlainName = "Plain";

    [Authored]
    internal Material? _occludeeMaterial;

    private IDecoratedTrack _track = null!;
    private IReadOnlyList<IDeformedBlock> _blocks = [];
    private Func<IDeformedBlock, string, bool, IEnumerator?> _setSide = null!;
    private RoutineEx? _routine;

    /// <summary>Whether new roads are processed immediately.</summary>
    public bool AutoGenerate
    {
        get => _autoGenerate;
        set => _autoGenerate = value;
    }

    public bool EnableSlopes
    {
        get => _enableSlopes;
        set => _enableSlopes = value;
    }

    /// <summary>Whether mountains also hide the places where blocks appear during a race.</summary>
    public bool EnablePop
    {
        get => _enablePop;
        set => _enablePop = value;
    }

    /// <summary>The number of blocks to check in each direction.</summary>
    public int FrontVisiblity
    {
        get => _frontVisiblity;
        set => _frontVisiblity = value;
    }

    /// <summary>A gap below the scenery counts as hidden up to this number of visible pixels.</summary>
    public int MaxPixelCount
    {
        get => _maxPixelCount;
        set => _maxPixelCount = value;
    }

    /// <summary>The height of the camera above the road, in metres.</summary>
    public float CameraHeight
    {
        get => _cameraHeight;
        set => _cameraHeight = value;
    }

    /// <summary>The downward angle of the camera in degrees.</summary>
    public float CameraRotationX
    {
        get => _cameraRotationX;
        set => _cameraRotationX = value;
    }

    /// <summary>How far the surfaces that mark gaps extend below the edges of the scenery, in metres.</summary>
    public float HolesHeight
    {
        get => _holesHeight;
        set => _holesHeight = value;
    }

    // Parts of the names of side models.

    public string SideSlopeName
    {
        get => _sideSlopeName;
        set => _sideSlopeName = value;
    }

    public string SideMountainsName
    {
        get => _sideMountainsName;
        set => _sideMountainsName = value;
    }

    public string SidePlainName
    {
        get => _sidePlainName;
        set => _sidePlainName = value;
    }

    /// <summary>The material of the surfaces that mark gaps below the scenery.</summary>
    public Material OccludeeMaterial
    {
        get => _occludeeMaterial ??= VisibiltyRequest.CreateMark();
        set => _occludeeMaterial = value;
    }

    public bool IsRunning => _routine is { IsDone: false };

    public void StartGenerate(IDecoratedTrack track) => StartRoutine(GenerateRoutine(track));

    /// <summary>Stops the routine. Changed models are kept; everything else is restored.</summary>
    public void StopGenerate()
    {
        if (_routine is { } running)
            RoutineManager.Stop(running);
        _routine = null;
        TrackTools.ClearProgressBar();
    }

    public IEnumerator GenerateRoutine(IDecoratedTrack track)
    {
        Begin(track);
        track.ShowObjects = false;
        try
        {
            CreateHoleMeshs();
            if (_enableSlopes)
                yield return FillHoles();
            long start = Stopwatch.GetTimestamp();
            yield return FillMountainAllRoutine();
            Log.Info($"Fill moutaines take {Stopwatch.GetElapsedTime(start).TotalMinutes} mins");
            if (_enableSlopes)
                yield return FillMountainAllRoutine();
            if (_enablePop)
                yield return FillMountainPopRoutine();
        }
        finally
        {
            track.ShowObjects = true;
            DestroyHoles();
        }
        yield return track.DeformAll();
    }

    /// <summary>Rebuilds the track and displays the surfaces that mark gaps below the scenery.</summary>
    public void DeformWithHoles(IDecoratedTrack track)
    {
        Begin(track);
        track.Invalidate();
        StartRoutine(DeformWithHolesRoutine());
    }

    /// <summary>Logs the blocks from which players could see below the scenery of another block.</summary>
    public void TestHoles(IDecoratedTrack track)
    {
        Begin(track);
        StartRoutine(TestAllHoles());
    }

    internal void Begin(IDecoratedTrack track)
    {
        _track = track;
        _blocks = track.Blocks;
        _setSide = track.CreateSideEditor();
    }

    private static void ShowProgress(string info, int done, int count) =>
        TrackTools.DisplayProgressBar("Track generator", info, done / (float)Math.Max(1, count - 1));

    private void StartRoutine(IEnumerator routine)
    {
        StopGenerate();
        _routine = RoutineManager.Start(routine);
    }
}
