using QuorProfile;
using Vehicle;

/// <summary>Selects parts and paints for cars that weren't configured by a player.</summary>
public static class VehicleUtils
{
    /// <summary>Applies a random one of the model's paints to each paintable area.</summary>
    /// <param name="onlyOfficialPaints">Excludes paints that are based on a template.</param>
    public static void RandomizePaints(ref QuorVehicleProfile profile, bool onlyOfficialPaints)
    {
        if (profile.FindModelDescription() is not { } model)
            return;
        List<PaintDescription> paints = [];
        foreach (PaintTarget target in Enum.GetValues<PaintTarget>())
        {
            model.RetrieveInstallablePaints(target, paints);
            if (onlyOfficialPaints)
                FilterOnlyOfficialPaints(ref paints);
            if (paints.Count > 0)
                profile.SetPaintUniqueID(target, PickRandom(paints).UniqueID);
        }
    }

    public static void FilterOnlyOfficialPaints(ref List<PaintDescription> paints) =>
        paints.RemoveAll(static paint => paint.LinkedTemplatePaint != int.MaxValue);

    /// <summary>Replaces cosmetic parts with random ones.</summary>
    public static void RandomizeCosmeticParts(ref QuorVehicleProfile profile)
    {
        if (profile.FindModelDescription() is not { } model || DatabaseManager.Instance.GetCatalog<Catalog>() is not { } catalog)
            return;
        List<PartDescription> parts = [];
        foreach (QuorVehicleTypedPartProfile typedPart in profile.TypedPartProfiles)
        {
            if (!catalog.ContainsPartType(typedPart.TypeUniqueID) || !catalog.FindPartType(typedPart.TypeUniqueID).IsCosmetic())
                continue;
            model.RetrieveInstallableParts(typedPart.TypeUniqueID, parts);
            if (parts.Count > 0)
                typedPart.CurrentPartUniqueID = PickRandom(parts).UniqueID;
        }
    }

    /// <param name="overallPowerRatio">From 0 (weakest parts) to 1 (strongest parts).</param>
    public static QuorVehicleProfile CreateProfileAtOverallPower(ModelDescription model, float overallPowerRatio)
    {
        QuorVehicleProfile profile = model.CreateDefaultProfile(randomPaint: true);
        FitParts(profile, model, (_, count) => GetPartIndex(count, overallPowerRatio));
        return profile;
    }

    internal static T PickRandom<T>(List<T> choices) => choices[SharedRandom.Range(0, choices.Count)];

    /// <summary>Returns the index of the part for a power from 0 to 1.</summary>
    internal static int GetPartIndex(int partCount, float powerRatio) => (int)MathF.Round((partCount - 1) * powerRatio);

    /// <param name="chooseIndex">Returns the index of the part to install. Called with the type of part and the number of available parts.</param>
    internal static void FitParts(QuorVehicleProfile profile, ModelDescription model, Func<int, int, int> chooseIndex)
    {
        List<PartDescription> parts = [];
        foreach (QuorVehicleTypedPartProfile typedPart in profile.TypedPartProfiles)
        {
            model.RetrieveInstallableParts(typedPart.TypeUniqueID, parts);
            if (parts.Count == 0)
                continue;
            int index = Math.Clamp(chooseIndex(typedPart.TypeUniqueID, parts.Count), 0, parts.Count - 1);
            typedPart.CurrentPartUniqueID = typedPart.BestBoughtPartUniqueID = parts[index].UniqueID;
        }
    }
}
