namespace Transitions;

/// <summary>A tip for the player, displayed while the game loads.</summary>
[Storable]
public sealed class TransitionTip
{
    public enum ReplacementEntity
    {
        PlayerNickname = 0,
    }

    private const float MinWeight = 1f;

    [Authored]
    internal bool _active = true;

    [Authored]
    internal string _tipUniqueId = "";

    [Authored]
    internal string _localizedTextId = "";

    [Authored]
    internal List<string> _reservedStrings = [];

    [Authored]
    internal List<ReplacementEntity> _replacementEntities = [];

    [Authored]
    internal string _iconId = "";

    [Authored]
    internal float _baseRandomWeight = 1f; // Stored; nothing reads it.

    [Authored]
    internal float _currentRandomWeight = 1f;

    [Authored]
    internal ConditionValidator _conditionValidator = new();

    [Authored]
    internal string _specificContentBundlePath = "";

    public bool Active => _active;
    public string TipUniqueId => _tipUniqueId;
    public string LocalizedTextId => _localizedTextId;

    /// <summary>Placeholders in the text. <see cref="ReplacementEntities"/> contains their replacements, in the same order.</summary>
    public List<string> ReservedStrings => _reservedStrings;
    public List<ReplacementEntity> ReplacementEntities => _replacementEntities;
    public string IconId => _iconId;
    public float BaseRandomWeight => _baseRandomWeight;

    /// <summary>The probability of the tip, relative to the others.</summary>
    public float CurrentRandomWeight
    {
        get => _currentRandomWeight;
        set => _currentRandomWeight = MathF.Max(MinWeight, value);
    }

    /// <summary>The conditions under which the tip can be shown.</summary>
    public ConditionValidator ConditionValidator => _conditionValidator;

    /// <summary>An image for this tip that replaces the default one.</summary>
    public string SpecificContentBundlePath => _specificContentBundlePath;

    /// <summary>Returns the text for a placeholder. Tags in the player's name are removed, so that they don't format the tip.</summary>
    public static string ComputeReplacementString(ReplacementEntity entity) =>
        entity == ReplacementEntity.PlayerNickname ? Label.WithoutTags(NicknameManager.TryGetInstance?.RetrieveOwnName() ?? "") : "";
}
