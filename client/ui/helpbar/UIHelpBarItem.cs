namespace Zorvik.UI;

/// <summary>One hint: the picture of a button, and what it does.</summary>
public sealed class UIHelpBarItem : Component
{
    [Authored] internal Label _text = null!;

    public void Initialize(string text)
    {
        SceneObject.SetActive(true);
        _text.Text = text;
    }
}
