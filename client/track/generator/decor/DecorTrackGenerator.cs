using System.Collections;
using System.Diagnostics;

namespace Zorvik.TrackNetwork.Generator;

/// <summary>
/// Closes the views from a new road past the end of its scenery: where one could look under the edge of another block's side, cliffs and
/// mountains take the place of plains.
/// </summary>
[Storable]
public sealed partial class DecorTrackGenerator
{
    [Authored] internal bool _autoGenerate = true, _enableSlopes = true, _enablePop = true;
    [Authored] internal int _frontVisiblity = 13, _maxPixelCount = 10;
    [Authored] internal float _cameraHeight = 1.6f, _cameraRotationX = 10f, _holesHeight = 200f;
    [Authored] internal string _sideSlopeName = "Cliff", _sideMountainsName = "Mountain", _sidePlainName = "Plain";
    [Authored(Optional = true)] internal Material? _occludeeMaterial;

    private IDecoratedTrack _track = null!;
    private IReadOnlyList<IDeformedBlock> _blocks = [];
    private Func<IDeformedBlock, string, bool, IEnumerator?> _setSide = null!;
    private RoutineEx? _routine;

    /// <summary>A generated road gets its scenery right away.</summary>
    public bool AutoGenerate { get => _autoGenerate; set => _autoGenerate = value; }
    public bool EnableSlopes { get => _enableSlopes; set => _enableSlopes = value; }

    /// <summary>The scenery also hides the blocks that come and go at the end of what a race shows.</summary>
    public bool EnablePop { get => _enablePop; set => _enablePop = value; }

    /// <summary>How many blocks ahead and behind are looked at.</summary>
    public int FrontVisiblity { get => _frontVisiblity; set => _frontVisiblity = value; }

    /// <summary>How many dots of a picture may show what isn't to be seen.</summary>
    public int MaxPixelCount { get => _maxPixelCount; set => _maxPixelCount = value; }

    /// <summary>How high above the road one looks from, in metres.</summary>
    public float CameraHeight { get => _cameraHeight; set => _cameraHeight = value; }

    /// <summary>How far one looks downwards, in degrees.</summary>
    public float CameraRotationX { get => _cameraRotationX; set => _cameraRotationX = value; }

    /// <summary>How far down the edge of the scenery counts, in metres.</summary>
    public float HolesHeight { get => _holesHeight; set => _holesHeight = value; }

    // Words in the names of side models.

    public string SideSlopeName { get => _sideSlopeName; set => _sideSlopeName = value; }
    public string SideMountainsName { get => _sideMountainsName; set => _sideMountainsName = value; }
    public string SidePlainName { get => _sidePlainName; set => _sidePlainName = value; }

    /// <summary>Paints what isn't to be seen.</summary>
    public Material OccludeeMaterial
    {
        get => _occludeeMaterial ??= VisibiltyRequest.CreateMark();
        set => _occludeeMaterial = value;
    }

    public bool IsRunning => _routine is { IsDone: false };

    public void StartGenerate(IDecoratedTrack track) => StartRoutine(GenerateRoutine(track));

    /// <summary>The models that were changed stay; all else is put back.</summary>
    public void StopGenerate()
    {
        if (_routine is { } running) RoutineManager.Stop(running);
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
            if (_enableSlopes) yield return FillHoles();
            long start = Stopwatch.GetTimestamp();
            yield return FillMountainAllRoutine();
            Log.Info($"Fill moutaines take {Stopwatch.GetElapsedTime(start).TotalMinutes} mins");
            if (_enableSlopes) yield return FillMountainAllRoutine();
            if (_enablePop) yield return FillMountainPopRoutine();
        }
        finally
        {
            track.ShowObjects = true;
            DestroyHoles();
        }
        yield return track.DeformAll();
    }

    /// <summary>Shows the edges of the scenery in the track itself.</summary>
    public void DeformWithHoles(IDecoratedTrack track)
    {
        Begin(track);
        track.Invalidate();
        StartRoutine(DeformWithHolesRoutine());
    }

    /// <summary>Tells in the log from where one still sees past which block's scenery.</summary>
    public void TestHoles(IDecoratedTrack track)
    {
        Begin(track);
        StartRoutine(TestAllHoles());
    }

    internal void Begin(IDecoratedTrack track)
    {
        (_track, _blocks) = (track, track.Blocks);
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
