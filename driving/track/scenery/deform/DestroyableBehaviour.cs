namespace Zorvik.TrackCommon;

/// <summary>Base of the components on a track's blocks and landmarks. Tools may delete these objects.</summary>
public abstract class DestroyableBehaviour : Component
{
    /// <param name="selection">The objects to delete. Each handler deletes some of them and removes these from the list.</param>
    public delegate void DeleteDelegate(List<SceneObject> selection);

    public static DeleteDelegate? OnDeleteDelegate { get; set; }

    /// <summary>Returns false, because objects are deleted only by tools, never by a game.</summary>
    public static bool DeleteObjects(SceneObject[] sceneObjects) => false;

    /// <summary>Returns whether a deletion that isn't allowed is undone.</summary>
    public virtual bool RevertNotDestroyable() => true;
}
