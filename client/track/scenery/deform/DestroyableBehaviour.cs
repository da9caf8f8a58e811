namespace Zorvik.TrackCommon;

/// <summary>Stands on the scene objects of blocks and landmarks, which tools may delete.</summary>
public abstract class DestroyableBehaviour : Component
{
    /// <param name="selection">Handlers take out what they delete themselves.</param>
    public delegate void DeleteDelegate(List<SceneObject> selection);

    public static DeleteDelegate? OnDeleteDelegate { get; set; }

    /// <summary>Tools delete; a game never does, and answers false.</summary>
    public static bool DeleteObjects(SceneObject[] sceneObjects) => false;

    /// <summary>Whether a deletion that isn't allowed is taken back.</summary>
    public virtual bool RevertNotDestroyable() => true;
}
