namespace Transitions;

/// <summary>A hint for the player, shown while the game loads.</summary>
[Storable]
public sealed class TransitionTip
{
    public enum ReplacementEntity
    {
        PlayerNickname = 0,
    }

    private const float MinWeight = 1f;

    [Authored] internal bool _active = true;
    [Authored] internal string _tipUniqueId = "";
    [Authored] internal string _localizedTextId = "";
    [Authored] internal List<string> _reservedStrings = [];
    [Authored] internal List<ReplacementEntity> _replacementEntities = [];
    [Authored(Optional = true)] internal string _iconId = "";
    [Authored] internal float _baseRandomWeight = 1f; // Stored; nothing reads it.
    [Authored] internal float _currentRandomWeight = 1f;
    [Authored] internal ConditionValidator _conditionValidator = new();
    [Authored(Optional = true)] internal string _specificContentBundlePath = "";

    public bool Active => _active;
    public string TipUniqueId => _tipUniqueId;
    public string LocalizedTextId => _localizedTextId;

    /// <summary>Placeholders in the text, and what takes the place of each.</summary>
    public List<string> ReservedStrings => _reservedStrings;
    public List<ReplacementEntity> ReplacementEntities => _replacementEntities;
    public string IconId => _iconId;
    public float BaseRandomWeight => _baseRandomWeight;

    /// <summary>How likely the tip is chosen, against the others.</summary>
    public float CurrentRandomWeight
    {
        get => _currentRandomWeight;
        set => _currentRandomWeight = MathF.Max(MinWeight, value);
    }

    /// <summary>The tip is offered only while they hold.</summary>
    public ConditionValidator ConditionValidator => _conditionValidator;

    /// <summary>A picture that belongs to this tip, in place of the usual one.</summary>
    public string SpecificContentBundlePath => _specificContentBundlePath;

    /// <summary>Goes into a text with tags, in which a name must not add any.</summary>
    public static string ComputeReplacementString(ReplacementEntity entity) =>
        entity == ReplacementEntity.PlayerNickname ? Label.WithoutTags(NicknameManager.TryGetInstance?.RetrieveOwnName() ?? "") : "";
}
