namespace Zorvik.Kivo.Tutorial;

/// <summary>Ends the step when the player presses anywhere.</summary>
public sealed class Tuto_FullScreenButton : TutorialCustomPanel
{
    public override void InitTutorial(TutorialSequenceStep step)
    {
        base.InitTutorial(step);
        SetHighlight(PanelData.HighlightTypeKey);
    }

    public override void Show()
    {
        base.Show();
        ValidateButton?.Clicked.AddListener(OnPressed);
    }

    private void OnPressed()
    {
        ValidateButton?.Clicked.RemoveListener(OnPressed);
        ValidateAction();
    }
}
