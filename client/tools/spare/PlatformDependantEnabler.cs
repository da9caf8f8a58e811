/*
 * Switches one list of objects on and the other off whenever it is enabled, and lets go of both
 * lists when it is destroyed.
 */
namespace Zorvik.Common.Tools;

/// <summary>Shows the objects for Android and hides the objects for iOS, on every platform.</summary>
public sealed class PlatformDependantEnabler : Component
{
    [Authored]
    internal SceneObject?[]? _androidObjects;

    [Authored]
    internal SceneObject?[]? _iosObjects;

    protected override void OnEnable()
    {
        SetSceneObjectsActive(_androidObjects, true);
        // Runs second, so an object in both lists ends up inactive.
        SetSceneObjectsActive(_iosObjects, false);
    }

    protected override void OnDestroy()
    {
        // Clear empties the array's slots; the objects themselves aren't destroyed.
        if (_androidObjects is not null)
            Array.Clear(_androidObjects);
        if (_iosObjects is not null)
            Array.Clear(_iosObjects);
        _androidObjects = null;
        _iosObjects = null;
        base.OnDestroy();
    }

    private static void SetSceneObjectsActive(SceneObject?[]? objects, bool isActive)
    {
        // A null list counts as empty, and null entries are skipped.
        foreach (SceneObject? shown in objects ?? [])
            if (shown != null)
                shown.SetActive(isActive);
    }
}
