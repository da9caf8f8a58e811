using Zorvik.Odr;

/// <summary>The first scene if content is fetched on demand. It only loads the start level.</summary>
public sealed class OdrPreStartLevel : Component
{
    [Authored]
    internal string _startLevelName = SceneNames.StartLevel;

    protected override void OnFirstFrame()
    {
        StaticConstructorAttribute.Initialize();
        if (OdrManager.Instance is { Enabled: true })
            LevelManager.Instance.LoadLevelAsync(_startLevelName, _ => Scenes.UnloadInBackground(SceneObject.Scene));
        else
            Scenes.LoadInBackground(_startLevelName);
    }
}
