using Zorvik.Localization;

/// <summary>The colour and the name of each level of difficulty.</summary>
public sealed class IPDifficultyLevels : DataAsset
{
    [Authored]
    internal IPDifficultyLevel[] _difficultyLevels = [];

    [Authored]
    internal Color _disabledColor = new(0.5f, 0.5f, 0.5f, 1f);

    [Storable]
    public sealed class IPDifficultyLevel
    {
        [Authored]
        internal Color _color = new(1f, 1f, 1f, 1f);

        [Authored]
        internal LocalizedString? _difficultyLabel;

        public Color Color => _color;
        public LocalizedString? Label => _difficultyLabel;
    }

    /// <summary>The colour of the inactive rows in the difficulty gauge.</summary>
    public Color DisabledColor => _disabledColor;

    public static IPDifficultyLevels? Get() => DatabaseManager.TryGetInstance?.GetDataAsset<IPDifficultyLevels>();

    /// <param name="difficultyIndex">From 1.</param>
    public Color GetDifficultyColor(int difficultyIndex) => Find(difficultyIndex, "color")?.Color ?? _disabledColor;

    /// <param name="difficultyIndex">From 1.</param>
    public string GetDifficultyLabel(int difficultyIndex) => Find(difficultyIndex, "label")?.Label?.Text ?? "";

    private IPDifficultyLevel? Find(int difficultyIndex, string valueName)
    {
        int place = difficultyIndex - 1;
        if ((uint)place < (uint)_difficultyLevels.Length)
            return _difficultyLevels[place];
        Logger.LogError(nameof(IPDifficultyLevels), $"No {valueName} available for difficulty level #{place}");
        return null;
    }
}
