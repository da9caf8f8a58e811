using System.Collections;

namespace Zorvik.Kivo.Race;

/// <summary>Before a race the player has some time to choose the parts to race with.</summary>
public sealed class DeckSelectionAsyncOperation : IAsyncOperation
{
    public static readonly string OPERATION_NAME = "DeckSelectionOperation";

    /// <param name="duration">Seconds, of real time.</param>
    public DeckSelectionAsyncOperation(float duration) : base(null, OPERATION_NAME) =>
        (Duration, RemainingTime, Enumerator) = (duration, duration, CountDown());

    public float Duration { get; }
    public float RemainingTime { get; private set; }

    /// <summary>The player needs no more time.</summary>
    public void Finish() => RemainingTime = 0f;

    /// <summary>Lets others wait until the choice is made.</summary>
    public IEnumerator Wait()
    {
        while (IsRunning) yield return null;
    }

    private IEnumerator CountDown()
    {
        while (RemainingTime > 0f)
        {
            yield return null;
            RemainingTime = MathF.Max(0f, RemainingTime - Clock.UnscaledFrameTime);
        }
    }
}
