using Zorvik.Graphics;
using Zorvik.Rendering;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>While it is active a camera sees everything softly, and what is written over its picture is easier to read.</summary>
public sealed class SoftFocus : Component
{
    /// <summary>In metres: nothing stands as near as that.</summary>
    private const float Distance = 0.8f;

    [Authored] internal ZorvikCamera _camera = null!;

    private DepthOfFieldPostProcess? _focus;
    private (float Distance, DepthOfFieldPostProcess.KernelSize Kernel) _originalSettings;

    protected override void OnFrame()
    {
        // Another quality brings new effects.
        DepthOfFieldPostProcess? focus = _camera.GetInstancePostEffect<DepthOfFieldPostProcess>();
        if (ReferenceEquals(focus, _focus)) return;
        _focus = focus;
        if (focus is null) return;
        _originalSettings = (focus.FocusDistance, focus.BlurKernelSize);
        (focus.FocusDistance, focus.BlurKernelSize) = (Distance, DepthOfFieldPostProcess.KernelSize.VeryLarge);
    }

    protected override void OnDisable()
    {
        if (_focus != null) (_focus.FocusDistance, _focus.BlurKernelSize) = _originalSettings;
        _focus = null;
    }
}
