using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The terms of use and the privacy policy.</summary>
internal static class LegalTexts
{
    // IDs of the texts, one for each page.
    private static readonly string[] _terms = ["HELP_TERMS_PLAYERS", "HELP_TERMS_HOSTS"];
    private static readonly string[] _privacy = ["HELP_PRIVACY_ALONE", "HELP_PRIVACY_TOGETHER"];

    /// <summary>Adds the window that shows the legal texts in front of the settings.</summary>
    public static void AddReader(Component menu, HelpPanel help, ContentOutput content)
    {
        help._database = content.Data<LegalTextsDatabase>(nameof(LegalTextsDatabase), static texts =>
        {
            texts._tosTextsEnglish = [.. _terms];
            texts._privacyPolicyTextsEnglish = [.. _privacy];
            texts._tosTextsFrench = [.. _terms];
            texts._privacyPolicyTextsFrench = [.. _privacy];
        });
        // The window has a parent of its own, because a menu activates its direct children.
        UiRect reader = UiKit.Box(UiKit.Box(menu, "Legal texts").Fill(), "Reader").Fill();
        var window = new WindowFrame(reader, "", height: 720f);
        help._legalTextsPanel = reader;
        help._legalText = window.Content.Body().FillsHeight();
        help._pageCount = window.Title;
        help._pageDots = window.Content.PageIndicator();
        help._previousButton = window.AddAnswer(help.OnPreviousButtonPressed).WithText("COMMON_PREVIOUS");
        help._nextButton = window.AddAnswer(help.OnNextButtonPressed).WithText("COMMON_NEXT");
        window.AddAnswer(help.OnQuitButtonPressed, isMain: true).WithText("COMMON_BACK");
        reader.SceneObject.SetActive(false);
    }
}
