namespace Zorvik.UI;

/// <summary>The legal texts, page by page.</summary>
public sealed class LegalTextsDatabase : DataAsset
{
    // Stored; nothing reads _tosTextsFrench or _privacyPolicyTextsFrench.
    [Authored] internal List<string> _tosTextsFrench = [], _tosTextsEnglish = [], _privacyPolicyTextsFrench = [], _privacyPolicyTextsEnglish = [];

    public List<string> TosTextsFrench => _tosTextsFrench;
    public List<string> TosTextsEnglish => _tosTextsEnglish;
    public List<string> PrivacyPolicyTextsFrench => _privacyPolicyTextsFrench;
    public List<string> PrivacyPolicyTextsEnglish => _privacyPolicyTextsEnglish;
}
