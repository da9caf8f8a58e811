namespace Zorvik.TrackNetwork;

/// <summary>
/// Keeps the meshes that are never seen: around the feet of things they darken the ground when its light is computed. They come and go
/// with each build.
/// </summary>
public sealed class TrackShadowMeshes : TrackPartComponent
{
    public const string ShadowMeshesName = "ShadowMeshes";

    private SceneObject? _sceneObject;

    /// <summary>The object with the meshes; none while no track is built or lit.</summary>
    public SceneObject? SceneObject => _sceneObject == null ? null : _sceneObject;

    /// <summary>Makes the object for the meshes, of which tools have none.</summary>
    public void Create()
    {
        Destroy();
        if (TrackTools.EditorMode) return;
        _sceneObject = new SceneObject(ShadowMeshesName) { Tag = DontSave.TagName };
        _sceneObject.Transform.SetParent(Track!.Transform!.Parent, keepWorldPlace: false);
        _sceneObject.SetActive(false);
    }

    public void Destroy()
    {
        EngineObject.DestroyNow(_sceneObject);
        _sceneObject = null;
    }

    /// <summary>Removes the meshes, which lie beside the track.</summary>
    public override void OnDestroy()
    {
        Destroy();
        base.OnDestroy();
    }

    protected override void OnTrackPreDeform(DeformContext context) => Create();
}
