/*
 * Stores the credits as a tree of companies, categories, jobs and names, and turns that tree into
 * one rich text. GenerateCreditsText walks the tree in list order and writes each text with the
 * tags of its level. AppendTitle and Append share its StringBuilder: Append starts a new line
 * before each text and leaves that line open, so the callers decide how many blank lines follow.
 * Empty texts are skipped together with their tags, and null elements together with everything
 * below them.
 */
using System.Text;
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.CreditsSettings;

/// <summary>A rich-text tag and its value.</summary>
public sealed class RichTextTag : StoredRecord
{
    /// <summary>
    /// Goes into both the opening and the closing tag, so it holds the bare name without brackets
    /// or a slash.
    /// </summary>
    public string Key = "";
    public string Value = "";
}

public sealed class JobElement : StoredRecord
{
    public string JobTitle = "";
    public List<string> Names = [];
}

public sealed class CategoryElement : StoredRecord
{
    public string CategoryTitle = "";
    public List<JobElement?> JobElements = [];
}

public sealed class CompanyElement : StoredRecord
{
    public string CompanyTitle = "";
    public List<CategoryElement?> CategoryElements = [];
}

/// <summary>The credits, and how they scroll.</summary>
public sealed class KivoCreditsSettingsDescription : StoredRecord
{
    [DtdSerializeField]
    internal string _creditsTitle = "";

    [DtdSerializeField]
    internal List<CompanyElement?> _companyElements = [];

    [DtdSerializeField]
    internal List<RichTextTag> _companyTitleTags = [];

    [DtdSerializeField]
    internal List<RichTextTag> _categoryTitleTags = [];

    [DtdSerializeField]
    internal List<RichTextTag> _jobTitleTags = [];

    [DtdSerializeField]
    internal List<RichTextTag> _nameTags = [];

    [DtdSerializeField]
    internal float _animationSpeed = 0.1f;

    [DtdSerializeField]
    internal float _delayBeforeAnimation = 1f;

    [DtdSerializeField]
    internal float _timeToReachAnimationSpeed = 2f;

    public string CreditsTitle => _creditsTitle;
    public List<CompanyElement?> CompanyElements => _companyElements;
    public List<RichTextTag> CompanyTitleTags => _companyTitleTags;
    public List<RichTextTag> CategoryTitleTags => _categoryTitleTags;
    public List<RichTextTag> JobTitleTags => _jobTitleTags;
    public List<RichTextTag> NameTags => _nameTags;
    public float AnimationSpeed => _animationSpeed;
    public float DelayBeforeAnimation => _delayBeforeAnimation;
    public float TimeToReachAnimationSpeed => _timeToReachAnimationSpeed;

    /// <summary>Returns all credits as one rich text.</summary>
    public string GenerateCreditsText()
    {
        // Writes an empty line and then the title, without tags. The line is ended here, so the
        // line break that Append adds first leaves a blank line below the title.
        var text = new StringBuilder().AppendLine().AppendLine(_creditsTitle);
        foreach (CompanyElement? company in _companyElements)
        {
            if (company is null)
                continue;
            AppendTitle(text, company.CompanyTitle, _companyTitleTags);
            foreach (CategoryElement? category in company.CategoryElements)
            {
                if (category is null)
                    continue;
                AppendTitle(text, category.CategoryTitle, _categoryTitleTags);
                foreach (JobElement? job in category.JobElements)
                {
                    if (job is null)
                        continue;
                    Append(text, job.JobTitle, _jobTitleTags);
                    foreach (string name in job.Names)
                        Append(text, name, _nameTags);
                    // Ends the line of the last name, so a blank line separates it from the next
                    // job. A job without names gets no such gap.
                    if (job.Names.Count > 0)
                        text.AppendLine();
                }
                // Adds to the gap left by the last job: if that job has names, two blank lines
                // come before the next category, and three before the next company.
                text.AppendLine();
            }
            text.AppendLine();
        }
        return text.ToString();
    }

    /// <summary>Compares everything except the title and the settings of the animation.</summary>
    protected override bool HasSameContent(StoredRecord other) =>
        StoredFields.AreEqual(
            this,
            other,
            nameof(_creditsTitle),
            nameof(_animationSpeed),
            nameof(_delayBeforeAnimation),
            nameof(_timeToReachAnimationSpeed)
        );

    /// <summary>
    /// Ends the title's line after Append, which leaves a blank line between the title and the text
    /// below it. Job titles go straight to Append instead, so their names follow on the next line.
    /// </summary>
    private static void AppendTitle(StringBuilder text, string title, List<RichTextTag> tags)
    {
        if (title.Length == 0)
            return;
        Append(text, title, tags);
        text.AppendLine();
    }

    private static void Append(StringBuilder text, string words, List<RichTextTag> tags)
    {
        if (words.Length == 0)
            return;
        text.AppendLine();
        foreach (RichTextTag tag in tags)
            text.Append($"<{tag.Key}={tag.Value}>");
        text.Append(words);
        // Closes the tags in reverse order to keep them nested: with the tags size and color, size
        // opens first and closes last.
        for (int i = tags.Count - 1; i >= 0; i--)
            text.Append($"</{tags[i].Key}>");
    }
}
