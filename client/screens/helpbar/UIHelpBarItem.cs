using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>The text of a hint and its button. Without a picture of the button, the text contains the button's name.</summary>
public sealed record HelpBarHint(string Text, InputActionType Action, bool HasPicture);

/// <summary>A hint that shows a button and its action. Clicking the hint performs the action.</summary>
public sealed class UIHelpBarItem : Component
{
    [Authored]
    internal Label _text = null!;

    [Authored]
    internal MultiplatformButton _picture = null!;

    private InputActionType _action;

    public void Initialize(HelpBarHint hint)
    {
        _action = hint.Action;
        _text.Text = hint.Text;
        _picture.SceneObject.SetActive(hint.HasPicture);
        SceneObject.SetActive(true);
        if (hint.HasPicture)
            _picture.ChangeActionType(hint.Action);
    }

    public void Press() => ZorvikStandaloneInputModule.Module()?.Tap(_action);
}
