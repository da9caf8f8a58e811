/// <summary>Shows level designers a button that loads a level and then disappears.</summary>
public sealed class LoadLevelUi : Component
{
    private static readonly Vector2 _corner = new(0f, 1f);
    private static readonly Vector2 _distance = new(350f, 0f);

    [Authored]
    internal string level = "";

    private SceneObject? _screen;

    protected override void OnWake()
    {
        _screen = DeveloperOverlay.Open(nameof(LoadLevelUi));
        _screen.Transform.SetParent(Transform, keepWorldPlace: false);
        DeveloperOverlay.AddButton(_screen, "Load", _corner, _distance, Load);
    }

    /// <summary>Loads the level. Clears the loading statistics first, so that they cover only this level.</summary>
    private void Load()
    {
        _screen!.SetActive(false);
        AsyncOperationManager.Instance.ClearStats();
        SceneManager.Instance.LoadLevel(level);
    }
}
