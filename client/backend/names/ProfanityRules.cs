using Zorvik.Catalogs;
using Zorvik.Serialization;

/// <summary>Replaces alternative spellings in a name, such as 0 for O, before the name is checked.</summary>
public sealed class CircumventingPreventer : StoredRecord
{
    [DtdSerializeField]
    internal string _reference = "";

    [DtdSerializeField]
    internal List<string>? _replacements = [];

    public string Reference => _reference;
    public List<string>? Replacements => _replacements;

    public void RemoveCircumvents(ref string text)
    {
        if (string.IsNullOrEmpty(_reference) || string.IsNullOrEmpty(text))
            return;
        foreach (string replacement in _replacements ?? [])
            if (replacement.Length > 0 && replacement != _reference)
                text = text.Replace(replacement, _reference, StringComparison.Ordinal);
    }
}

/// <summary>
/// Decides which names players may use. Comparisons are case-sensitive, so callers must pass names in the same case as the forbidden names.
/// </summary>
public sealed class ProfanityRules : StoredRecord
{
    [DtdSerializeField]
    internal List<CircumventingPreventer>? _circumventingPreventers = [];

    // Both lists must be sorted by length, because a check ends at the first entry that is longer than the name.
    [DtdSerializeField]
    internal List<string>? _forbiddenCompleteNames = [];

    [DtdSerializeField]
    internal List<string>? _forbiddenNameParts = [];

    public List<string>? ForbiddenCompleteNames => _forbiddenCompleteNames;
    public List<string>? ForbiddenNameParts => _forbiddenNameParts;

    public bool IsNameAllowed(string name)
    {
        RemoveCircumvents(ref name);
        return CheckCompleteName(name) && CheckName(name);
    }

    public void RemoveCircumvents(ref string name)
    {
        foreach (CircumventingPreventer preventer in _circumventingPreventers ?? [])
            preventer.RemoveCircumvents(ref name);
    }

    private bool CheckCompleteName(string name) =>
        (_forbiddenCompleteNames ?? []).TakeWhile(forbidden => forbidden.Length <= name.Length).All(forbidden => forbidden != name);

    private bool CheckName(string name) =>
        (_forbiddenNameParts ?? [])
            .TakeWhile(forbidden => forbidden.Length <= name.Length)
            .All(forbidden => !name.Contains(forbidden, StringComparison.Ordinal));

    protected override bool HasSameContent(StoredRecord other) => StoredFields.AreEqual(this, other, nameof(_circumventingPreventers));
}
