using System.Collections;

namespace Zorvik.UI;

/// <summary>Loads another scene in addition to the current one.</summary>
public sealed class AutoLoadLevel : Component
{
    [Authored]
    internal string loadLevelName = "";

    protected override void OnFirstFrame() => new IAsyncOperation(Load(), $"Load level{loadLevelName}").Execute();

    private IEnumerator Load()
    {
        yield return Scenes.LoadInBackground(loadLevelName, additive: true);
    }
}
