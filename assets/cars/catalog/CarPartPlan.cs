using Vehicle;

namespace Zorvik.Assets.Cars;

/// <summary>A kind of part that one sees on every car.</summary>
/// <param name="Places">The car's nodes, each with the name of the piece that goes there.</param>
internal sealed record CarPartPlan(CatalogPartTypeUID Type, PartTypeGraphicDomain Domain, params (string Node, string Piece)[] Places)
{
    public static readonly CarPartPlan[] All =
    [
        new(CatalogPartTypeUID.Body, PartTypeGraphicDomain.Frame, ("Frame", "Body"), ("Frame", "SpoilerFrame")),
        new(CatalogPartTypeUID.FrontBumper, PartTypeGraphicDomain.Frame, ("H_FrontBumperLeft", "BumperLeft"),
            ("H_FrontBumperMiddle", "NoseBody"), ("H_FrontBumperRight", "BumperRight")),
        new(CatalogPartTypeUID.Rims, PartTypeGraphicDomain.Wheel, ("StatorFL", "BrakeFL"), ("RotorFL", "RotorFL"), ("StatorFR", "BrakeFR"),
            ("RotorFR", "RotorFR"), ("StatorRL", "BrakeRL"), ("RotorRL", "RotorRL"), ("StatorRR", "BrakeRR"), ("RotorRR", "RotorRR")),
        new(CatalogPartTypeUID.Roof, PartTypeGraphicDomain.Roof, ("H_Roof", "Roof")),
        new(CatalogPartTypeUID.SteeringWheel, PartTypeGraphicDomain.SteeringWheel, ("SteeringWheel", "SteeringWheel")),
    ];

    public string Name => $"{Type}";

    /// <summary>Where what one sees of it is, for a car.</summary>
    public string PathOf(string car) => $"{BundlePaths.CarParts}{car}/{Type}".ToLowerInvariant();

    public PartType MakeType() => new()
    {
        _uniqueID = (int)Type, _name = Name,
        _partParenting = new PartTypeParenting
        {
            _graphicDomain = Domain,
            _parentingRules = [.. Places.Select(static place =>
                new ParentingRule { ParentHotspotName = place.Node, BundleRootTransformName = place.Piece })],
        },
    };
}
