namespace Zorvik.Common;

/// <summary>The tag of objects that are made while the game runs and never belong to a stored scene.</summary>
public static class DontSave
{
    public const bool Enabled = true;
    public const string TagName = "DontSave";

    /// <summary>The tag of a running track. It is stored all the same.</summary>
    public const string ReloadAfterSaveTagName = "ReloadAfterSave";

    public static readonly List<string> AdditionnalTagNames = [];

    public static bool HasTag(SceneObject sceneObject) => sceneObject.Tag == TagName || AdditionnalTagNames.Contains(sceneObject.Tag);
}
