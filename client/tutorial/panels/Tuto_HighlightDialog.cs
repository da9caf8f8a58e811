using Zorvik.Inputs;
using Zorvik.UI;

namespace Zorvik.Kivo.Tutorial;

/// <summary>Highlights a control and shows a message about it.</summary>
public sealed class Tuto_HighlightDialog : TutorialCustomPanel
{
    [Authored]
    internal LocalizedRichText _messageText = null!;

    [Authored]
    internal UiRect _centerAnchor = null!;

    [Authored]
    internal UiRect _leftAnchor = null!;

    [Authored]
    internal UiRect _rightAnchor = null!;

    [Authored]
    internal UiRect _topAnchor = null!;

    [Authored]
    internal UiRect _bottomAnchor = null!;

    [Authored]
    internal Transform? _gesturesRoot;

    private SceneObject? _gestureObject;
    private bool _gestureDisplayed = true;

    public override void InitTutorial(TutorialSequenceStep step)
    {
        base.InitTutorial(step);
        CustomPanelData data = PanelData;
        if (!_messageText.SetUniqueId(data.TextKeys.Count > 0 ? data.TextKeys[0] : data.TextKey))
            _messageText.SceneObject.SetActive(false);
        Transform text = _messageText.Transform;
        text.SetParent(
            data.TextAlign switch
            {
                TutorialTextAlignType.Left => _leftAnchor,
                TutorialTextAlignType.Right => _rightAnchor,
                TutorialTextAlignType.Top => _topAnchor,
                TutorialTextAlignType.Bottom => _bottomAnchor,
                _ => _centerAnchor,
            },
            keepWorldPlace: false
        );
        ((UiRect)text).Stretch(0f, 0f, 0f, 0f);
        SetHighlight(data.HighlightTypeKey);
        if (data.Gesture is { } gesture && _gesturesRoot != null)
            ShowGesture(gesture);
    }

    // Bound to the button.
    public void OnValidateButtonPressed() => ValidateAction();

    protected override void OnFrame()
    {
        base.OnFrame();
        if (_gestureObject == null)
            return;
        bool isShown = Touches.Count == 0;
        if (isShown == _gestureDisplayed)
            return;
        _gestureDisplayed = isShown;
        _gestureObject.SetActive(isShown);
    }

    private void ShowGesture(TutorialGesture gesture)
    {
        _gestureObject = Clone(gesture.SceneObject);
        _gestureObject.Transform.SetParent(_gesturesRoot, keepWorldPlace: false);
        if (_gestureObject.Transform is UiRect rect)
            rect.Stretch(0f, 0f, 0f, 0f);
        else
        {
            _gestureObject.Transform.LocalPosition = Vector3.Zero;
            _gestureObject.Transform.LocalRotation = Quaternion.Identity;
            _gestureObject.Transform.LocalScale = Vector3.One;
        }
    }
}
