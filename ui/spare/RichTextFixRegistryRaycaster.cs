using System.Collections;

namespace Zorvik.UI;

/// <summary>Moves a text to another parent and back, so that it registers for touches again.</summary>
public sealed class RichTextFixRegistryRaycaster : Component
{
    [Authored]
    internal float _timeBeforeClean = 0.1f;

    /// <summary>Delay before the text is moved, in seconds of game time.</summary>
    public float TimeBeforeClean
    {
        get => _timeBeforeClean;
        set => _timeBeforeClean = value;
    }

    protected override void OnEnable() => StartRoutine(CleanRegistry());

    private IEnumerator CleanRegistry()
    {
        for (float left = _timeBeforeClean; left > 0f; left -= Clock.FrameTime)
            yield return null;
        var holder = new SceneObject("Registry");
        holder.Transform.SetParent(Transform.Parent, keepWorldPlace: false);
        Transform.SetParent(holder.Transform, keepWorldPlace: true);
        Transform.SetParent(holder.Transform.Parent, keepWorldPlace: true);
        EngineObject.Destroy(holder);
    }
}
