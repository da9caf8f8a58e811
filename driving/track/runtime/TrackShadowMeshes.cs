namespace Zorvik.TrackNetwork;

/// <summary>Contains invisible meshes that darken the ground around objects when the lighting is computed.</summary>
public sealed class TrackShadowMeshes : TrackPartComponent
{
    public const string ShadowMeshesName = "ShadowMeshes";

    private SceneObject? _sceneObject;

    /// <summary>The parent of the meshes, or null while no track is being built or lit.</summary>
    public SceneObject? SceneObject => _sceneObject.Alive;

    /// <summary>Creates the parent of the meshes, except in tools.</summary>
    public void Create()
    {
        Destroy();
        if (TrackTools.EditorMode)
            return;
        _sceneObject = new SceneObject(ShadowMeshesName) { Tag = DontSave.TagName };
        _sceneObject.Transform.SetParent(Track!.Transform!.Parent, keepWorldPlace: false);
        _sceneObject.SetActive(false);
    }

    public void Destroy()
    {
        EngineObject.DestroyNow(_sceneObject);
        _sceneObject = null;
    }

    /// <summary>Removes the meshes, which aren't children of the track.</summary>
    public override void OnDestroy()
    {
        Destroy();
        base.OnDestroy();
    }

    protected override void OnTrackPreDeform(DeformContext context) => Create();
}
