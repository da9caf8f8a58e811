using System.Collections;

namespace Zorvik.Common;

/// <summary>Waits that log a warning when they take too long.</summary>
public static class RoutineTools
{
    /// <summary>Waits while the condition holds. Logs a warning each time the allowed seconds have passed.</summary>
    public static IEnumerator CustomWhile(Func<bool>? condition, string nameSpace, string message, float timeAllowed) =>
        WaitWhile(condition, isPlaying: true, $"{nameSpace} + {nameof(CustomWhile)}", message, timeAllowed);

    /// <summary>Waits while the condition holds, for tools that run outside the game loop.</summary>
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
