using System.Collections;

namespace Zorvik.TrackNetwork.Generator;

// Counts how many pixels of marked objects are visible from the road. Marked objects have a colour that no other object has. Each hole is such an
// object: a vertical surface that marks the gap below the outer edge of the scenery.
public sealed partial class DecorTrackGenerator
{
    private VisibiltyRequest? _view;

    /// <summary>
    /// Counts the visible pixels of marked objects, as seen from the first position towards the second. Only set in tests, which have no window.
    /// </summary>
    internal Func<Vector3, Vector3, int>? CountPixels { get; set; }

    /// <summary>Returns whether the second block is to the left of the first one, as seen in the first block's direction.</summary>
    public static bool IsBlockLeftLocation(IDeformedBlock leftBlock, IDeformedBlock rightBlock) =>
        IsBlockLeftLocation(GetEnd(leftBlock) - GetStart(leftBlock), GetStart(leftBlock), GetEnd(rightBlock));

    private static Vector3 GetStart(IDeformedBlock block) => block.GetBezier().GetPosition(0f);

    private static Vector3 GetEnd(IDeformedBlock block) => block.GetBezier().GetPosition(1f);

    /// <param name="leftForward">The direction of the road at the first position.</param>
    public static bool IsBlockLeftLocation(Vector3 leftForward, Vector3 leftPosition, Vector3 rightPosition) =>
        Vector3.Dot(Vector3.Cross(leftForward, Vector3.Up), rightPosition - leftPosition) > 0f;

    /// <summary>Counts the visible pixels of all marked objects from the start and from the centre of a block. Returns the higher number.</summary>
    public int ActiveHoleVisibleCount(int sourceBlockIndex, int targetBlockIndex) =>
        Math.Max(
            ActiveHoleVisibleCount(sourceBlockIndex, targetBlockIndex, 0f),
            ActiveHoleVisibleCount(sourceBlockIndex, targetBlockIndex, 0.5f)
        );

    public int HoleVisibleCount(int sourceBlockIndex, int targetBlockIndex, bool leftLocation)
    {
        SceneObject hole = GetHole(targetBlockIndex, leftLocation);
        hole.SetActive(true);
        int count = ActiveHoleVisibleCount(sourceBlockIndex, targetBlockIndex);
        hole.SetActive(false);
        return count;
    }

    public bool HoleVisible(int sourceBlockIndex, int targetBlockIndex, bool leftLocation) =>
        HoleVisibleCount(sourceBlockIndex, targetBlockIndex, leftLocation) > _maxPixelCount;

    public IEnumerator TestAllHoles()
    {
        CreateHoleMeshs();
        try
        {
            foreach (IDeformedBlock source in _blocks)
            {
                ShowProgress("Test holes", source.Index, _blocks.Count);
                foreach ((IDeformedBlock target, _) in FindNeighbours(source, source.Next, source.Previous))
                {
                    ReadOnlySpan<bool> leftThenRight = [true, false];
                    foreach (bool left in leftThenRight)
                        TestHole(source.Index, target.Index, left);
                }
                yield return null;
            }
        }
        finally
        {
            DestroyHoles();
            TrackTools.ClearProgressBar();
        }
    }

    public void TestHole(int sourceBlockIndex, int targetBlockIndex, bool targetLeftLocation)
    {
        if (HoleVisible(sourceBlockIndex, targetBlockIndex, targetLeftLocation))
            Log.Info($"Block{sourceBlockIndex} view {(targetLeftLocation ? "left" : "right")} hole of Block{targetBlockIndex}");
    }

    private int ActiveHoleVisibleCount(int sourceBlockIndex, int targetBlockIndex, float time)
    {
        Vector3 eye = _blocks[sourceBlockIndex].GetBezier().GetPosition(time) + Vector3.Up * _cameraHeight;
        Vector3 target = _blocks[targetBlockIndex].GetBezier().GetPosition(time);
        if (CountPixels is not null)
            return CountPixels(eye, target);
        _view ??= new VisibiltyRequest();
        return _view.CountMarked(eye, target, _cameraRotationX);
    }
}
