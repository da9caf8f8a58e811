using Support;

namespace Zorvik.UI;

/// <summary>Leads to the pages that the game owes its players.</summary>
public sealed class HelpPanel : OptionPanel
{
    // Bound to the buttons.
    public void ShowTerms() => Show(HelpDeskSection.TermsOfService);
    public void ShowPrivacy() => Show(HelpDeskSection.PrivacyPolicy);

    private static void Show(HelpDeskSection section) => SupportManager.TryGetInstance?.ShowSingleFAQ(section, showInBrowser: true);
}
