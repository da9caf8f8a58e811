using Silk.NET.OpenGL;

namespace Engine;

internal sealed partial class GlDevice
{
    /// <summary>About a second of pictures, each of which has some dozen parts.</summary>
    private const int MostFences = 2048;

    private readonly nint[] _fences = new nint[MostFences];
    private int _fence;

    /// <summary>
    /// To be called where what was drawn so far ends: before another target, and before a picture is shown. Drivers that draw with
    /// processors may free what their threads signal the end with while one of them still does it, and whatever lies there next is damaged.
    /// So somebody holds it until that is long over.
    /// </summary>
    private void HoldFence()
    {
        if (!_isProcessor) return;
        _fence = (_fence + 1) % MostFences;
        if (_fences[_fence] != 0) _gl.DeleteSync(_fences[_fence]);
        _fences[_fence] = _gl.FenceSync(SyncCondition.SyncGpuCommandsComplete, SyncBehaviorFlags.None);
    }
}
