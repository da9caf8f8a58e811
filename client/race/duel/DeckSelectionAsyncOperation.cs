using System.Collections;

namespace Zorvik.Kivo.Race;

/// <summary>Gives the player some time before a race to choose a deck of parts.</summary>
public sealed class DeckSelectionAsyncOperation : IAsyncOperation
{
    public static readonly string OPERATION_NAME = "DeckSelectionOperation";

    /// <param name="duration">In seconds of real time.</param>
    public DeckSelectionAsyncOperation(float duration)
        : base(null, OPERATION_NAME) => (Duration, RemainingTime, Enumerator) = (duration, duration, CountDown());

    public float Duration { get; }
    public float RemainingTime { get; private set; }

    /// <summary>Ends the countdown early.</summary>
    public void Finish() => RemainingTime = 0f;

    /// <summary>Returns a routine that ends together with this operation.</summary>
    public IEnumerator Wait()
    {
        while (IsRunning)
            yield return null;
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
