using System.Collections;

namespace Zorvik.Kivo.Race;

/// <summary>Before a duel the player has some time to choose the parts to race with.</summary>
public sealed class DeckSelectionAsyncOperation : IAsyncOperation
{
    public DeckSelectionAsyncOperation(float seconds) : base(null, "Deck selection") =>
        (RemainingTime, Enumerator) = (seconds, CountDown());

    /// <summary>Seconds.</summary>
    public float RemainingTime { get; private set; }

    private IEnumerator CountDown()
    {
        while (RemainingTime > 0f)
        {
            yield return null;
            RemainingTime = MathF.Max(0f, RemainingTime - Clock.UnscaledFrameTime);
        }
    }
}
