using System.Collections;

namespace Zorvik.TrackNetwork.Generator;

// Individual steps for debugging, to find out why the end of the scenery is still visible.
public sealed partial class DecorTrackGenerator
{
    [Authored]
    internal int _testSourceBlock = 1;

    [Authored]
    internal int _testTargetBlock = 10;

    [Authored]
    internal SceneObject? _testCreateHoleMeshModel;

    /// <summary>The block from which the steps check the view.</summary>
    public int TestSourceBlock
    {
        get => _testSourceBlock;
        set => _testSourceBlock = value;
    }

    /// <summary>The target for steps that check a single block.</summary>
    public int TestTargetBlock
    {
        get => _testTargetBlock;
        set => _testTargetBlock = value;
    }

    /// <summary>The side model for <see cref="TestCreateHoleMesh"/>.</summary>
    public SceneObject? TestCreateHoleMeshModel
    {
        get => _testCreateHoleMeshModel;
        set => _testCreateHoleMeshModel = value;
    }

    /// <summary>Displays the surface that marks the gap below the outer edge of a side model. Returns null for a model without a mesh.</summary>
    public SceneObject? TestCreateHoleMesh() => GetHoleModel(_testCreateHoleMeshModel) is { } hole ? EngineObject.Clone(hole) : null;

    /// <summary>
    /// Logs on which side of the target block the source block is, and which gaps below the target block's scenery are visible from the source block.
    /// </summary>
    public void Test(IDecoratedTrack track) => StartTest(track, TestBlocks);

    // Add cliffs: for one pair of blocks, for all blocks visible from one block, and for the whole track.
    public void TestFillHole(IDecoratedTrack track) => StartTest(track, () => FillHole(Source, Target));

    public void TestFillHoles(IDecoratedTrack track) => StartTest(track, () => FillHoles(Source));

    public void TestAllFillHoles(IDecoratedTrack track) => StartTest(track, FillHoles);

    // Add mountains for the same selections.
    public void TestMountain(IDecoratedTrack track) =>
        StartTest(track, () => FillMountainRoutine(Source, Target, reverse: false, HoleVisibleCount));

    public void TestMountain2(IDecoratedTrack track) => StartTest(track, () => FillMountainRoutine(Source));

    public void MountainAlls(IDecoratedTrack track) => StartTest(track, FillMountainAllRoutine);

    // Add mountains that hide the sudden appearance of distant blocks: ahead of one block, behind it, and on the whole track.
    public void TestDirectPop(IDecoratedTrack track) =>
        StartTest(track, () => FillMountainPopRoutine(Source, reverse: false, restore: false));

    public void TestReversePop(IDecoratedTrack track) =>
        StartTest(track, () => FillMountainPopRoutine(Source, reverse: true, restore: false));

    public void PopAll(IDecoratedTrack track) => StartTest(track, FillMountainPopRoutine);

    private IDeformedBlock Source => _blocks[_testSourceBlock];
    private IDeformedBlock Target => _blocks[_testTargetBlock];

    /// <summary>
    /// Returns whether a block overlaps the straight strip of land through two other blocks. The strip continues beyond these blocks.
    /// </summary>
    public bool IsBetween(int blockIndex, int sourceBlockIndex, int targetBlockIndex)
    {
        if (sourceBlockIndex == targetBlockIndex || blockIndex == sourceBlockIndex || blockIndex == targetBlockIndex)
            return true;
        IDeformedBlock source = _blocks[sourceBlockIndex];
        IDeformedBlock target = _blocks[targetBlockIndex];
        Vector3 way = target.Transform!.Position - source.Transform!.Position;
        Matrix4x4 frame = Matrix4x4.Compose(
            Vector3.Zero,
            Quaternion.LookRotation((way with { Y = 0f }).Normalized, Vector3.Up),
            Vector3.One
        );
        Bounds strip = ComputeBounds(frame, ComputeCorners(source));
        Bounds block = ComputeBounds(frame, ComputeCorners(_blocks[blockIndex]));
        strip.Encapsulate(ComputeBounds(frame, ComputeCorners(target)));
        return block.Max.X >= strip.Min.X && block.Min.X <= strip.Max.X;
    }

    /// <summary>Returns the corners of a block: left and right at its start, then left and right at its end.</summary>
    public static Vector3[] ComputeCorners(IDeformedBlock block)
    {
        float half = block.SubBlocks!.BoundingBounds.Size.X * 0.5f;
        Vector3 begin = Vector3.Cross(block.GetBezier().GetTangent(0f), Vector3.Up).Normalized * half;
        Vector3 end = Vector3.Cross(block.GetBezier().GetTangent(1f), Vector3.Up).Normalized * half;
        Vector3 start = GetStart(block);
        Vector3 finish = GetEnd(block);
        return [start + begin, start - begin, finish + end, finish - end];
    }

    /// <summary>Returns the bounds of the corners along the axes of the transform. Ignores the transform's position.</summary>
    public static Bounds ComputeBounds(Matrix4x4 transform, Vector3[] corners)
    {
        Vector3 right = transform.MultiplyVector(Vector3.Right);
        Vector3 up = transform.MultiplyVector(Vector3.Up);
        Vector3 forward = transform.MultiplyVector(Vector3.Forward);
        Vector3[] places = Array.ConvertAll(corners, at => new Vector3(
            Vector3.Dot(right, at),
            Vector3.Dot(up, at),
            Vector3.Dot(forward, at)
        ));
        var bounds = new Bounds(places[0], Vector3.Zero);
        foreach (Vector3 place in places)
            bounds.Encapsulate(place);
        return bounds;
    }

    private IEnumerator TestBlocks()
    {
        Log.Info(IsBlockLeftLocation(Target, Source) ? "Left" : "Right");
        TestHole(_testSourceBlock, _testTargetBlock, targetLeftLocation: true);
        TestHole(_testSourceBlock, _testTargetBlock, targetLeftLocation: false);
        yield break;
    }

    private void StartTest(IDecoratedTrack track, Func<IEnumerator> step)
    {
        StopGenerate();
        Begin(track);
        StartRoutine(Try(step));
    }

    private IEnumerator Try(Func<IEnumerator> step)
    {
        CreateHoleMeshs();
        try
        {
            yield return step();
        }
        finally
        {
            DestroyHoles();
        }
    }
}
