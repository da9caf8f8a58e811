using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Shop;

/// <summary>A pass that the player owns, and the gifts that were chosen with it.</summary>
public abstract class IPassData
{
    /// <summary>Marks the pass of a special event in its JSON. Passes without this type belong to a season.</summary>
    public const string CarOwners = "CarOwners";

    public string PassUID { get; private set; } = "";

    /// <summary>Creates an empty pass of the right type; null without JSON.</summary>
    public static IPassData? InstantiateWithFactory(JSONNode? json)
    {
        if (json is not null)
            return json[Keys.Type.Value].AsText == CarOwners ? new SpecialEventPassData() : new SeasonPassData();
        Logger.LogError(nameof(IPassData), "InstantiateWithFactory failed because of JSON argument is null !");
        return null;
    }

    public virtual bool SetFromJSON(JSONNode? json)
    {
        if (json?[Keys.UID.Value] is not { } id)
            return false;
        PassUID = id.AsText;
        return true;
    }

    /// <summary>Returns the pass as JSON, in the format that <see cref="SetFromJSON"/> reads.</summary>
    public virtual JSONNode ToJSONString(bool ignoreDirty) => new JSONClass { [Keys.UID.Value] = PassUID };
}

/// <summary>
/// The pass of a season, with a car and a helmet as gifts. A gift is -1 until the player has chosen it, and 0 if there was nothing left to choose.
/// </summary>
public sealed class SeasonPassData : IPassData
{
    public int CarModelDescriptionUID { get; private set; } = -1;
    public int HelmetUID { get; private set; } = -1;
    public bool IsCarChosen => CarModelDescriptionUID != -1;

    public override bool SetFromJSON(JSONNode? json)
    {
        if (
            !base.SetFromJSON(json)
            || json![Keys.SeasonPass.CarShortCode.Value] is not { } car
            || json[Keys.SeasonPass.HelmetShortCode.Value] is not { } helmet
        )
            return false;
        CarModelDescriptionUID = car.AsInt;
        HelmetUID = helmet.AsInt;
        return true;
    }

    public override JSONNode ToJSONString(bool ignoreDirty)
    {
        JSONNode json = base.ToJSONString(ignoreDirty);
        json[Keys.SeasonPass.CarShortCode.Value] = CarModelDescriptionUID;
        json[Keys.SeasonPass.HelmetShortCode.Value] = HelmetUID;
        return json;
    }
}

/// <summary>The pass of a special event.</summary>
public sealed class SpecialEventPassData : IPassData
{
    public string Type { get; private set; } = "";
    public int HelmetUID { get; private set; } = -1;

    public override bool SetFromJSON(JSONNode? json)
    {
        if (
            !base.SetFromJSON(json)
            || json![Keys.Type.Value] is not { } type
            || json[Keys.SeasonPass.HelmetShortCode.Value] is not { } helmet
        )
            return false;
        Type = type.AsText;
        HelmetUID = helmet.AsInt;
        return true;
    }

    /// <summary>Returns the pass as JSON. Its description is empty and isn't used yet.</summary>
    public override JSONNode ToJSONString(bool ignoreDirty)
    {
        JSONNode json = base.ToJSONString(ignoreDirty);
        json[Keys.Type.Value] = Type;
        json[Keys.SeasonPass.Description.Value] = "";
        json[Keys.SeasonPass.HelmetShortCode.Value] = HelmetUID;
        return json;
    }
}
