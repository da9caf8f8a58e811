namespace Zorvik.UI;

/// <summary>The legal texts, page by page.</summary>
public sealed class LegalTextsDatabase : DataAsset
{
    // The game only uses the English lists. They may contain text IDs, which are displayed in the player's language.
    [Authored]
    internal List<string> _tosTextsFrench = [];

    [Authored]
    internal List<string> _tosTextsEnglish = [];

    [Authored]
    internal List<string> _privacyPolicyTextsFrench = [];

    [Authored]
    internal List<string> _privacyPolicyTextsEnglish = [];

    public List<string> TosTextsFrench => _tosTextsFrench;
    public List<string> TosTextsEnglish => _tosTextsEnglish;
    public List<string> PrivacyPolicyTextsFrench => _privacyPolicyTextsFrench;
    public List<string> PrivacyPolicyTextsEnglish => _privacyPolicyTextsEnglish;
}
