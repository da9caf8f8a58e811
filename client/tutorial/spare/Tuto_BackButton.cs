namespace Zorvik.Kivo.Tutorial;

/// <summary>Highlights a control, and ends the step when the panel's button is pressed.</summary>
public sealed class Tuto_BackButton : TutorialCustomPanel
{
    public override void InitTutorial(TutorialSequenceStep step)
    {
        base.InitTutorial(step);
        SetHighlight(PanelData.HighlightTypeKey);
    }

    // Bound to the button.
    public void OnValidateButtonPressed() => ValidateAction();
}
