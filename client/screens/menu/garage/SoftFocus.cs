using Zorvik.Graphics;
using Zorvik.Rendering;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Blurs the camera's image, so that texts above it are easier to read.</summary>
public sealed class SoftFocus : Component
{
    /// <summary>Focus distance in metres. No object is that close.</summary>
    private const float Distance = 0.8f;

    [Authored]
    internal ZorvikCamera _camera = null!;

    private DepthOfFieldPostProcess? _focus;
    private (float Distance, DepthOfFieldPostProcess.KernelSize Kernel) _originalSettings;

    protected override void OnFrame()
    {
        // A change of the graphics quality replaces the effects.
        DepthOfFieldPostProcess? focus = _camera.GetInstancePostEffect<DepthOfFieldPostProcess>();
        if (ReferenceEquals(focus, _focus))
            return;
        _focus = focus;
        if (focus is null)
            return;
        _originalSettings = (focus.FocusDistance, focus.BlurKernelSize);
        focus.FocusDistance = Distance;
        focus.BlurKernelSize = DepthOfFieldPostProcess.KernelSize.VeryLarge;
    }

    protected override void OnDisable()
    {
        if (_focus != null)
            (_focus.FocusDistance, _focus.BlurKernelSize) = _originalSettings;
        _focus = null;
    }
}
