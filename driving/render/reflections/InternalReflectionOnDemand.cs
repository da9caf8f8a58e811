/*
 * Spreads the drawing over several frames with a routine that visits each registered probe once
 * per round. Update starts a new round when the last one is done and the demand count is above
 * zero. A falling count prevents the next round but doesn't stop the current one.
 */
using System.Collections;

namespace Zorvik.Racing.Rendering;

/// <summary>Draws at most one probe per frame, and only while reflections are requested.</summary>
public sealed class InternalReflectionOnDemand(ReflectionManager reflectionManager) : InternalReflectionManager(reflectionManager)
{
    private int _updateDemandCount;
    private IAsyncOperation? _updateOperation;

    public void IncreaseDemandCount() => _updateDemandCount++;

    /// <summary>
    /// Stops at zero, so a surplus decrease doesn't cancel a later increase.
    /// </summary>
    public void DecreaseDemandCount() => _updateDemandCount = Math.Max(0, _updateDemandCount - 1);

    public override void RegisterReflection(Reflection reflection) => RegisterWithOwnTextures(reflection);

    public override void Update()
    {
        base.Update();
        if (_updateDemandCount < 1)
            return;
        if (_updateOperation is null or { IsDone: true })
            _updateOperation = new IAsyncOperation(UpdateRoutine(), "Update Reflections");
        if (!_updateOperation.IsRunning)
            _updateOperation.Execute();
    }

    public override void Shutdown()
    {
        // The routine must end before the camera is destroyed.
        _updateOperation?.Abort();
        base.Shutdown();
    }

    private IEnumerator UpdateRoutine()
    {
        int lastFrame = Clock.FrameCount - 1;
        // Works on a copy, because probes can register or leave while the routine waits, and a
        // changed list would break the loop.
        Reflection[] probes = [.. _dualParaboloids, .. _cubeMaps];
        foreach (Reflection probe in probes)
        {
            while (Clock.FrameCount == lastFrame)
                yield return null;
            if (probe == null)
                continue;
            lastFrame = Clock.FrameCount;
            // The manager only enables the camera during its own update. This routine runs at another time.
            PreUpdate();
            bool isDrawn = UpdateReflection(probe, ignoreDisable: false);
            if (isDrawn)
                RenderRoughReflection(probe);
            PostUpdate();
            if (isDrawn)
                yield return null;
        }
    }
}
