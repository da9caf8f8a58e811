/// <summary>The additional scenes of a mode, such as its user interface.</summary>
[Storable]
public sealed class GameModeRule
{
    [Authored]
    internal GameManager.DunvikGameModes _mode;

    [Authored]
    internal List<string> _attachedScenes = [];

    public GameManager.DunvikGameModes Mode
    {
        get => _mode;
        set => _mode = value;
    }

    public List<string> AttachedScenes => _attachedScenes;
}
