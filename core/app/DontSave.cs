namespace Zorvik.Common;

/// <summary>The tag of objects that are created at runtime and never stored with a scene.</summary>
public static class DontSave
{
    public const bool Enabled = true;
    public const string TagName = "DontSave";

    /// <summary>A tag for the scene objects of tracks. Nothing uses it.</summary>
    public const string ReloadAfterSaveTagName = "ReloadAfterSave";

    public static readonly List<string> AdditionnalTagNames = [];

    public static bool HasTag(SceneObject sceneObject) => sceneObject.Tag == TagName || AdditionnalTagNames.Contains(sceneObject.Tag);
}
