using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>The text of a hint and the button it refers to. If there is no icon for the button, the text contains its name.</summary>
public sealed record HelpBarHint(string Text, InputActionType Action, bool HasPicture);

/// <summary>A hint: the button, highlighted while it is held, and its action. Clicking the hint performs the action too.</summary>
public sealed class UIHelpBarItem : Component
{
    [Authored] internal Label _text = null!;
    [Authored] internal MultiplatformButton _picture = null!;

    private InputActionType _action;

    public void Initialize(HelpBarHint hint)
    {
        _action = hint.Action;
        _text.Text = hint.Text;
        _picture.SceneObject.SetActive(hint.HasPicture);
        SceneObject.SetActive(true);
        if (hint.HasPicture) _picture.ChangeActionType(hint.Action);
    }

    public void Press() => ZorvikStandaloneInputModule.Module()?.Tap(_action);
}
