using Silk.NET.OpenGL;

namespace Engine;

internal sealed partial class GlDevice
{
    /// <summary>About a second of pictures, each of which has some dozen parts.</summary>
    private const int MaxFences = 2048;

    private readonly nint[] _fences = new nint[MaxFences];
    private int _fence;

    /// <summary>The frame that was drawn into last; none once the driver has been told to begin with it.</summary>
    private uint _drawnFrame = uint.MaxValue;

    /// <summary>
    /// To be called before anything is drawn into a frame, since there ends what was drawn into another one. Drivers that draw with
    /// processors may free what their threads signal such an end with while one of them still does it, and whatever lies there next is
    /// damaged. So somebody holds it until that is long over.
    /// </summary>
    private void HoldFence(uint frame)
    {
        if (!_isSoftwareRenderer || frame == _drawnFrame) return;
        _drawnFrame = frame;
        _fence = (_fence + 1) % MaxFences;
        if (_fences[_fence] != 0) _gl.DeleteSync(_fences[_fence]);
        _fences[_fence] = _gl.FenceSync(SyncCondition.SyncGpuCommandsComplete, SyncBehaviorFlags.None);
    }
}
