using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>What came with something that was bought, or given as if it were.</summary>
public sealed class RewardListPurchase : RewardList
{
    public string ItemId { get; set; } = "";

    /// <summary>In which it was bought.</summary>
    public string Context { get; set; } = "";

    public override JSONClass ToJSONString()
    {
        JSONClass json = base.ToJSONString();
        (json[Keys.Item.Value], json[Keys.Context.Value]) = (ItemId, Context);
        return json;
    }

    public override bool SetFromJSON(JSONNode json)
    {
        if (!base.SetFromJSON(json) || json[Keys.Item.Value] is not { } item) return false;
        ItemId = item.AsText;
        if (json[Keys.Context.Value] is { } context) Context = context.AsText;
        else Logger.LogWarning(nameof(RewardListPurchase), "No context in purchase's rewards.");
        return true;
    }
}

/// <summary>The rewards of an achievement.</summary>
public sealed class RewardListAchievement : RewardList;

/// <summary>The rewards of a tutorial.</summary>
public sealed class RewardListTutorial : RewardList;

/// <summary>The rewards of a grand prix.</summary>
public sealed class RewardListGrandPrix : RewardList;
