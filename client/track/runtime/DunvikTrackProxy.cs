using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

/// <summary>The game's answers to its tracks.</summary>
public sealed class DunvikTrackProxy : TrackProxy
{
    public static readonly DunvikTrackProxy Instance = new();

    private DunvikTrackProxy()
    {
    }

    public INearestBlock? NewNearestBlock() => Track.Current is { } track ? new NearestBlock(track) : null;

    public SceneObject? GetCompiledObject(SceneObject? sceneObject)
    {
        if (sceneObject == null || sceneObject!.GetComponent<HierarchicalTemplateInstance>() is not { } template) return sceneObject;
        if (template.Compiled != null) return template.Compiled;
        Log.Error($"Cannot find compiled version of {sceneObject.Name}");
        return null;
    }

    public void GetBlockVisibilityCount(out int front, out int back) => (front, back) = (12, 8);
}
