using Zorvik.UI;

namespace Zorvik.Kivo.Tutorial;

/// <summary>A line above and a line below what goes on. It stays until another step takes it away, and holds up nobody.</summary>
public sealed class Tuto_ExplainTopBottomText : TutorialCustomPanel
{
    [Authored] internal SceneObject _headerSceneObject = null!, _footerSceneObject = null!;
    [Authored] internal LocalizedRichText _headerText = null!, _footerText = null!;

    public override void Show()
    {
        if (PanelData.TextKeys is [var header, var footer, ..])
        {
            Fill(_headerSceneObject, _headerText, header);
            Fill(_footerSceneObject, _footerText, footer);
        }
        base.Show();
    }

    public override void OnStepValidated(TutorialSequenceStep step)
    {
    }

    private static void Fill(SceneObject place, LocalizedRichText text, string key)
    {
        if (key.Length == 0) place.SetActive(false);
        else if (!text.SetUniqueId(key)) text.SceneObject.SetActive(false);
    }
}
