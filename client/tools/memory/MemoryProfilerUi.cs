using Zorvik.Core;

namespace Zorvik.MemoryProfiler;

/// <summary>Two buttons over the game: one takes a snapshot, the other collects garbage.</summary>
public sealed class MemoryProfilerUi : Component
{
    private static readonly Vector2 _topLeft = new(0f, 1f);
    private static readonly Vector2 _size = new(70f, 30f);

    private SceneObject? _screen;

    protected override void OnEnable()
    {
        _screen = DeveloperOverlay.Open(nameof(MemoryProfilerUi));
        _screen.Transform.SetParent(Transform, keepWorldPlace: false);
        Add("SnapShot", 50f, static () => MemoryProfiler.Instance.TakeSnapShot(null));
        Add("GC", 90f, GarbageUtility.Garbage);
    }

    protected override void OnDisable()
    {
        Destroy(_screen);
        _screen = null;
    }

    private void Add(string text, float top, Action pressed)
    {
        Label label = DeveloperOverlay.AddButton(_screen!, text, _topLeft, new Vector2(10f, -top), pressed);
        label.FontSize = 14f;
        ((UiRect)label.Transform.Parent!).SizeDelta = _size;
    }
}
