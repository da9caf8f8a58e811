using System.Diagnostics.CodeAnalysis;
using System.Text.RegularExpressions;
using QuorProfile;
using Zorvik.Common;
using Zorvik.Vehicle;

namespace Vehicle;

/// <summary>Helpers for cars and the objects of which they consist.</summary>
public static partial class ActorHelper
{
    public const string VehicleBlasonRscPath = "Sprites/UI/VehicleClassBlazons/ClassBlazon";

    private const string MakerLogos = "Sprites/UI/Constructors/";

    private static readonly PropertyId _decal = "_TatooTex";

    [GeneratedRegex(".*car_.*os[pl]{0,1}_.*", RegexOptions.IgnoreCase)]
    public static partial Regex BodyMaterialRegex { get; }

    [GeneratedRegex(".*car_.*os[pl]{0,1}_.*SteeringWheel.*", RegexOptions.IgnoreCase)]
    public static partial Regex SteeringWheelMaterialRegex { get; }

    /// <summary>Logos of a car's manufacturer.</summary>
    public enum ManufacturerSpriteType
    {
        Logo_Regular = 0,
        Logo_Small = 1,
        Logo_Map = 2,
    }

    public static void ChangeMeshColor(SceneObject actorObject, PaintDescription paint)
    {
        foreach (MeshRenderer renderer in actorObject.GetComponentsInChildren<MeshRenderer>(includeInactive: true))
            paint.PaintSettings.TryApplySettings(renderer);
    }

    public static bool IsPrimaryPaint(PaintTarget paintTarget) => paintTarget is PaintTarget.BodyPrimary or PaintTarget.WheelPrimary;

    /// <param name="decalTexture">Null removes the decal.</param>
    public static void ChangeDecalTexture(SceneObject rootObject, DecalTarget decalTarget, Texture? decalTexture)
    {
        foreach (MeshRenderer renderer in rootObject.GetComponentsInChildren<MeshRenderer>(includeInactive: true))
        {
            bool hasDecals =
                decalTarget == DecalTarget.BodyComplete
                    ? ContainsBodyDecalMaterial(renderer)
                    : ContainsSteeringWheelDecalMaterial(renderer);
            if (!hasDecals)
                continue;
            foreach (Material? material in renderer.Materials)
                if (material is not null && material.HasProperty(_decal))
                    material.SetTexture(_decal, decalTexture);
        }
    }

    /// <summary>Returns whether a renderer uses the material for body decals. Also true for steering wheels.</summary>
    public static bool ContainsBodyDecalMaterial(Renderer renderer) => ContainsMaterial(renderer, BodyMaterialRegex);

    public static bool ContainsSteeringWheelDecalMaterial(Renderer renderer) => ContainsMaterial(renderer, SteeringWheelMaterialRegex);

    /// <summary>Returns how much of the car has been upgraded, from 0 to 1.</summary>
    public static float ComputeVehiclePimpingProgression(QuorVehicleProfile vehicleProfile, bool considerDecorativeParts)
    {
        if (DatabaseManager.TryGetInstance?.GetCatalog<Catalog>()?.FindDescription(vehicleProfile.DescUniqueID) is not { } car)
            return 0f;
        int bought = 0;
        int most = 0;
        foreach ((int typeUID, PartDescriptionCollection parts) in car.PartDescriptionsByType)
        {
            if (parts.Count < 2 || (!considerDecorativeParts && !parts.PartType.HasDynamicInfluences(car.GameplayDescription.Class)))
                continue;
            foreach (QuorVehicleTypedPartProfile part in vehicleProfile.TypedPartProfiles)
            {
                if (part.TypeUniqueID != typeUID)
                    continue;
                bought += car.FindPartDescription(part.BestBoughtPartUniqueID, includeSubParts: false)?.Level ?? 0;
                most += parts.Count - 1;
            }
        }
        return most < 1 ? 0f : (float)bought / most;
    }

    public static float ComputeActorPimpingProgression(Actor actor, bool considerDecorativeParts) =>
        actor.Profile is { } profile ? ComputeVehiclePimpingProgression(profile, considerDecorativeParts) : 0f;

    public static string RetrieveManufacturerSprite(ModelDescription vehicleModelDesc, ManufacturerSpriteType spriteType)
    {
        string folder = spriteType switch
        {
            ManufacturerSpriteType.Logo_Map => "Map/",
            ManufacturerSpriteType.Logo_Small => "Smalls/",
            _ => "",
        };
        return MakerLogos + folder + vehicleModelDesc.ConstructorDescription?.IconName;
    }

    public static string RetrieveBlazonSprite(ModelDescription vehicleModelDesc) =>
        RetrieveBlazonPath(vehicleModelDesc.GameplayDescription.SubClass);

    public static string RetrieveBlazonPath(Class vehicleClass) => $"{VehicleBlasonRscPath}{vehicleClass}";

    public static string RetrieveBlazonPath(SubClass vehicleSubClass) => $"{VehicleBlasonRscPath}{vehicleSubClass}";

    public static string RetrieveBlazonClassTextIcon(ModelDescription vehicleModelDesc) =>
        RetrieveBlazonClassTextIcon(vehicleModelDesc.GameplayDescription.Class);

    public static string RetrieveBlazonClassTextIcon(Class vehicleClass) =>
        vehicleClass switch
        {
            Class.A => TextIcon.BLASON_A,
            Class.B => TextIcon.BLASON_B,
            Class.C => TextIcon.BLASON_C,
            Class.D => TextIcon.BLASON_D,
            _ => "",
        };

    /// <summary>Destroys a car. If the car is still loading, hides it now and destroys it later.</summary>
    public static void SafeDestroy(Actor vehicle, bool immediate)
    {
        if (!vehicle.IsCreationComplete)
            vehicle.SceneObject.SetActive(false);
        vehicle.CreationCompleted += complete =>
        {
            if (immediate)
                EngineObject.DestroyNow(complete.SceneObject);
            else
                EngineObject.Destroy(complete.SceneObject);
        };
    }

    public static void ClosePartOpeners(Actor? vehicle, float duration)
    {
        if (vehicle == null)
            return;
        foreach (PartOpener opener in vehicle.PartOpeners)
            if (opener.CurrentOpenState == PartOpener.State.Opened)
                opener.CloseOverTime(duration);
    }

    /// <summary>Attaches copies of a bundle's objects to a car. Skips missing objects and missing attachment points.</summary>
    /// <param name="warningMsg">A message about the last missing object or attachment point, or an empty string.</param>
    public static bool DispatchGraphicsFromBundle(
        IAsyncRef bundleRef,
        Transform rootTransform,
        PartTypeParenting partTypeParenting,
        out string warningMsg,
        [NotNullWhen(true)] out List<SceneObject>? instanciatedObjects
    )
    {
        warningMsg = "";
        instanciatedObjects = null;
        if (!bundleRef.TryGetCompiledAsset(out EngineObject? asset) || asset is not SceneObject pieces)
            return false;
        instanciatedObjects = [];
        foreach (ParentingRule rule in partTypeParenting.ParentingRules)
        {
            if (Find(rootTransform, rule.ParentHotspotName) is not { } place)
            {
                warningMsg =
                    $"Could not find transform named {rule.ParentHotspotName} in car bundle hierarchy ! Ignoring rule. "
                    + $"Bundle : {bundleRef.FilePath}";
                continue;
            }
            if (Find(pieces.Transform, rule.BundleRootTransformName) is not { } piece)
            {
                warningMsg =
                    $"Transform named {rule.BundleRootTransformName} has not been found in that part's bundle ! Ignoring rule. "
                    + $"Bundle : {bundleRef.FilePath}";
                continue;
            }
            SceneObject copy = EngineObject.Clone(piece.SceneObject, place);
            copy.SetLayerRecursively(rootTransform.SceneObject.Layer);
            instanciatedObjects.Add(copy);
        }
        return true;

        static Transform? Find(Transform root, string name) =>
            name.Length == 0 ? root : root.FindChildRecursively(name, allowIncompleteName: true);
    }

    private static bool ContainsMaterial(Renderer renderer, Regex name)
    {
        foreach (Material? material in renderer.SharedMaterials)
        {
            if (material == null)
            {
                Logger.LogError(
                    nameof(ActorHelper),
                    "A shared material is here but null. This means an issue occured when merging the actor ! "
                        + $"Renderer : {renderer.Name}"
                );
                return false;
            }
            if (name.IsMatch(material.Name))
                return true;
        }
        return false;
    }
}
