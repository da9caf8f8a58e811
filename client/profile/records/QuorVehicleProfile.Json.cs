/*
 * Turns a car into JSON and rebuilds it from there. SetFromJSON resets the car, reads the required
 * IDs and wear, picks a model if none is stored, then reads the parts and modules and lastly the
 * paints, decals, name and sticker. Fields are set directly, without Change, and the final
 * _CleanDirty runs only when neither list failed. TryReplace reads a list of cars and swaps the
 * content only once it has at least one usable car.
 */
using Vehicle;
using Zorvik.Savegame;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace QuorProfile;

// The format of a car on servers and in the save game.
public sealed partial class QuorVehicleProfile
{
    /// <summary>
    /// Writing and reading both go through this table, so a key and its paint can't drift apart. A
    /// new paint needs an entry here and a case in PaintOf.
    /// </summary>
    private static readonly (string Key, PaintTarget Target)[] PaintKeys =
    [
        (Keys.PaintBodyPrimaryUID.Value, PaintTarget.BodyPrimary),
        (Keys.PaintBodySecondaryUID.Value, PaintTarget.BodySecondary),
        (Keys.PaintWheelPrimaryUID.Value, PaintTarget.WheelPrimary),
        (Keys.PaintWheelSecondaryUID.Value, PaintTarget.WheelSecondary),
    ];

    public JSONNode SaveToJSON(Savegame.Param? param) => ToJSONString(ignoreDirty: true)!;

    public bool LoadFromJSON(JSONNode? json, Savegame.Param? param) => SetFromJSON(json);

    public override JSONNode? ToJSONString(bool ignoreDirty)
    {
        var json = new JSONClass
        {
            [Keys.UID.Value] = JSONNode.Text(_uniqueID),
            [Keys.DescUID.Value] = JSONNode.Text(_descUniqueID),
            [Keys.ModelDescUID.Value] = JSONNode.Text(_modelDescUniqueID),
            [Keys.Name.Value] = _name,
        };
        foreach ((string key, PaintTarget target) in PaintKeys)
            json[key] = JSONNode.Text(PaintOf(target));
        json[Keys.DecalBodyCompleteUID.Value] = JSONNode.Text(_decalBodyCompleteUniqueID);
        json[Keys.DecalSteeringWheelUID.Value] = JSONNode.Text(_decalSteeringWheelUniqueID);
        json[Keys.Wear.Value] = JSONNode.Text(_wear);
        json[Keys.StickerDescription.Value] = _sticker.Serialize();
        // The key is left out when there is nothing to write, while the modules below are always
        // written, even as an empty list.
        JSONArray parts = ProfileList.Write(_typedPartProfiles, ignoreDirty);
        if (parts.Count > 0)
            json[Keys.TypedPartProfiles.Value] = parts;
        json[Keys.ModuleProfiles.Value] = ProfileList.Write(_moduleProfiles, ignoreDirty);
        return json;
    }

    /// <summary>Reads the car. The list of parts may be missing, because cars without parts are stored without it.</summary>
    public override bool SetFromJSON(JSONNode? vehicleJSON)
    {
        // Runs before the checks, so a car that can't be read ends up reset and doesn't keep its
        // old values.
        Clear();
        if (
            vehicleJSON?[Keys.UID.Value] is not { } id
            || vehicleJSON[Keys.DescUID.Value] is not { } description
            || vehicleJSON[Keys.Wear.Value] is not { } wear
        )
            return false;
        _uniqueID = id.AsInt;
        _descUniqueID = description.AsInt;
        _wear = wear.AsInt;
        // Needs _descUniqueID from above, because the default model is looked up by the car's
        // type.
        if (vehicleJSON[Keys.ModelDescUID.Value] is { } model)
            _modelDescUniqueID = model.AsInt;
        else
            TMPAffectDefaultModelDescUID();
        // The single & evaluates both sides, so the modules are read even if the parts fail; &&
        // would skip them. A missing list counts as read.
        bool isRead =
            (vehicleJSON[Keys.TypedPartProfiles.Value] is not { } parts || SetTypedPartsProfilesFromJSON(parts))
            & (vehicleJSON[Keys.ModuleProfiles.Value] is not { } modules || SetModuleProfilesFromJSON(modules));
        ReadCustomization(vehicleJSON);
        if (isRead)
            _CleanDirty();
        return isRead;
    }

    /// <summary>Reads one or several cars. If none can be read, the existing ones are kept.</summary>
    internal static bool TryReplace(DirtyList<QuorVehicleProfile> vehicles, JSONNode json, out bool areRead)
    {
        // A lone car is wrapped in an array so that one code path handles both forms. areRead
        // reports how the reading went, apart from the return value, which tells whether the list
        // was replaced.
        areRead = ProfileList.ReadEach(
            json as JSONArray ?? new JSONArray([json]),
            static car => car.DescUniqueID != int.MaxValue,
            out List<QuorVehicleProfile> cars
        );
        if (cars.Count == 0)
            return false;
        vehicles.Clear();
        cars.ForEach(vehicles._CleanAdd);
        vehicles.CleanDirty();
        return true;
    }

    public bool SetTypedPartsProfilesFromJSON(JSONNode? node) =>
        ProfileList.Read(_typedPartProfiles, node, static part => part.TypeUniqueID != int.MaxValue);

    public bool SetModuleProfilesFromJSON(JSONNode? node) =>
        ProfileList.Read(_moduleProfiles, node, static module => module.ModuleTypeUniqueID != int.MaxValue);

    /// <summary>Sets the car's model to the first model of its type. Early versions of the game stored cars without a model.</summary>
    public void TMPAffectDefaultModelDescUID()
    {
        const string tag = nameof(QuorVehicleProfile);
        Logger.LogWarning(
            tag,
            "Upgrading from a profile that had no car model ! This profile is deprecated, you should consider wiping it !"
        );
        // For an unknown car type the model stays as it is, which during SetFromJSON is
        // int.MaxValue from Clear.
        if (!CatalogUIDHelper.ModelsByVehicle.TryGetValue((CatalogVehiclesUID)_descUniqueID, out int[]? models))
            return;
        _modelDescUniqueID = models[0];
        Logger.LogWarning(tag, $"Default model chosen : {_modelDescUniqueID}");
    }

    private void ReadCustomization(JSONNode json)
    {
        // Paints are read only if all four keys are present; with three of them, all four paints
        // keep their present values.
        if (Array.TrueForAll(PaintKeys, paint => json.HasKey(paint.Key)))
            foreach ((string key, PaintTarget target) in PaintKeys)
                PaintOf(target) = json[key].AsInt;
        if (json[Keys.DecalBodyCompleteUID.Value] is { } body)
            _decalBodyCompleteUniqueID = body.AsInt;
        if (json[Keys.DecalSteeringWheelUID.Value] is { } wheel)
            _decalSteeringWheelUniqueID = wheel.AsInt;
        if (json[Keys.Name.Value] is { } name)
            _name = name.AsText;
        // Empty text is skipped, so during SetFromJSON the sticker stays as Clear left it.
        if (json[Keys.StickerDescription.Value].AsText is { Length: > 0 } sticker)
            _sticker.Deserialize(sticker);
    }
}
