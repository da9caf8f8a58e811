using Silk.NET.OpenGL;

namespace Engine;

internal sealed partial class GlDevice
{
    /// <summary>Enough for about one second, with a few dozen framebuffer changes per frame.</summary>
    private const int MaxFences = 2048;

    private readonly nint[] _fences = new nint[MaxFences];
    private int _fence;

    /// <summary>The framebuffer drawn into last; the maximum value after a flush.</summary>
    private uint _drawnFrame = uint.MaxValue;

    /// <summary>
    /// Works around a fault of software drivers: they may free an internal fence while one of their threads still uses it, which corrupts memory. An
    /// OpenGL fence keeps the internal one alive, so this method creates one and deletes it about a second later. Must be called before drawing into
    /// a framebuffer.
    /// </summary>
    private void HoldFence(uint frame)
    {
        if (!_isSoftwareRenderer || frame == _drawnFrame)
            return;
        _drawnFrame = frame;
        _fence = (_fence + 1) % MaxFences;
        if (_fences[_fence] != 0)
            _gl.DeleteSync(_fences[_fence]);
        _fences[_fence] = _gl.FenceSync(SyncCondition.SyncGpuCommandsComplete, SyncBehaviorFlags.None);
    }
}
