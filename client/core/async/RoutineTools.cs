using System.Collections;

namespace Zorvik.Common;

/// <summary>Waits that complain while they last.</summary>
public static class RoutineTools
{
    /// <summary>Waits while a condition holds, however long. Each time the allowed seconds have passed, a warning says so.</summary>
    public static IEnumerator CustomWhile(Func<bool>? condition, string nameSpace, string message, float timeAllowed) =>
        WaitWhile(condition, isPlaying: true, $"{nameSpace} + {nameof(CustomWhile)}", message, timeAllowed);

    /// <summary>Waits while a condition holds, for tools that work while no game runs.</summary>
    public static IEnumerator EditorCustomWhile(Func<bool>? condition, string nameSpace, string message, float timeAllowed) =>
        WaitWhile(condition, isPlaying: false, $"{nameSpace} + {nameof(EditorCustomWhile)}", message, timeAllowed);

    private static IEnumerator WaitWhile(Func<bool>? condition, bool isPlaying, string tag, string message, float timeAllowed)
    {
        float timer = 0f;
        while (GameLoop.IsRunning == isPlaying && condition is not null && condition())
        {
            timer += Math.Clamp(Clock.UnscaledFrameTime, 0f, ZorvikTime.MAX_FRAME_DURATION_CLAMPING_FOR_TIMERS);
            if (timer > timeAllowed)
            {
                timer -= timeAllowed;
                Logger.LogWarning(tag, message);
            }
            yield return null;
        }
    }
}
