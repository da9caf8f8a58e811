namespace Zorvik.Kivo.Tutorial;

/// <summary>Points at a control and waits for its button.</summary>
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
