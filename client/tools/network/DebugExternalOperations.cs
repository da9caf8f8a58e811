using System.Collections;
using Zorvik.GameManagement;

/// <summary>For developers: two routines that delay the game's next initialisation, one after the other.</summary>
public sealed class DebugExternalOperations : Component
{
    private const float Seconds = 5f;
    private const int Frames = 20;

    protected override void OnFirstFrame()
    {
        if (GameManager.TryGetInstance?.GetGameContext<IInitializerGameContext>() is not { } beginning)
            return;
        beginning.AddOneTimeExternalOperation(Run("A"));
        beginning.AddOneTimeExternalOperation(Run("B"));
    }

    internal static IEnumerator Run(string name)
    {
        object?[] waits = [null, Seconds, Frames];
        yield return null;
        for (int i = 0; i < waits.Length; i++)
        {
            Log.Info($"{name} - {i + 1}");
            yield return waits[i];
        }
        Log.Info($"{name} - {waits.Length + 1}");
    }
}
