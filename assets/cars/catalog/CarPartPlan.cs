using Vehicle;

namespace Zorvik.Assets.Cars;

/// <summary>A car for which parts are built. The parts also fit cars with other liveries of the same pattern.</summary>
internal sealed record CarPlan(string Name, CarShape Shape, Livery Livery);

/// <summary>The material of a piece.</summary>
internal enum CarSkin
{
    /// <summary>The first submesh has the livery, the second is bare.</summary>
    Painted,
    Bare,
    Wheel,

    /// <summary>The first submesh is the glass, the second the glow around it.</summary>
    Lamps,
}

/// <summary>A piece of a part, attached to one node of the car.</summary>
/// <param name="Build">Takes the car and the level of detail. Returns null if the piece is too small to be visible.</param>
internal sealed record CarPiece(string Node, string Name, CarSkin Skin, Func<CarPlan, int, Mesh?> Build);

/// <summary>A type of part that is visible on every car.</summary>
internal sealed record CarPartPlan(CatalogPartTypeUID Type, PartTypeGraphicDomain Domain, params CarPiece[] Pieces)
{
    /// <summary>Number of levels of detail.</summary>
    public const int Levels = 3;

    public static readonly CarPartPlan[] All =
    [
        new(
            CatalogPartTypeUID.Body,
            PartTypeGraphicDomain.Frame,
            new("Frame", "Body", CarSkin.Painted, static (car, level) => CarBody.Build(car.Shape, car.Livery.Pattern, level)),
            new(CarHierarchy.Cover, "EngineCover", CarSkin.Painted, static (car, level) =>
                CarBody.BuildCover(car.Shape, car.Livery.Pattern, level)
            ),
            new("Frame", "SpoilerFrame", CarSkin.Painted, static (car, level) => CarWings.Rear(car.Shape, car.Livery.Pattern, level)),
            new("Frame", "Lamps", CarSkin.Lamps, static (car, level) => CarLamps.Build(car.Shape, level))
        ),
        // The name of the middle piece contains "Body", so that the nose counts in collisions.
        new(
            CatalogPartTypeUID.FrontBumper,
            PartTypeGraphicDomain.Frame,
            new("H_FrontBumperLeft", "BumperLeft", CarSkin.Painted, static (car, level) =>
                CarWings.FrontHalf(car.Shape, car.Livery.Pattern, -1f, level)
            ),
            new("H_FrontBumperMiddle", "NoseBody", CarSkin.Painted, static (car, level) =>
                CarWings.Nose(car.Shape, car.Livery.Pattern, level)
            ),
            new("H_FrontBumperRight", "BumperRight", CarSkin.Painted, static (car, level) =>
                CarWings.FrontHalf(car.Shape, car.Livery.Pattern, 1f, level)
            )
        ),
        new(
            CatalogPartTypeUID.Rims,
            PartTypeGraphicDomain.Wheel,
            [
                .. Wheel("FL", -1f, CarShape.FrontTyreWidth),
                .. Wheel("FR", 1f, CarShape.FrontTyreWidth),
                .. Wheel("RL", -1f, CarShape.RearTyreWidth),
                .. Wheel("RR", 1f, CarShape.RearTyreWidth),
            ]
        ),
        new(
            CatalogPartTypeUID.Roof,
            PartTypeGraphicDomain.Roof,
            new CarPiece("H_Roof", "Roof", CarSkin.Bare, static (_, level) => CarWings.HeadGuard(level))
        ),
        new(
            CatalogPartTypeUID.SteeringWheel,
            PartTypeGraphicDomain.SteeringWheel,
            new CarPiece("SteeringWheel", "SteeringWheel", CarSkin.Bare, static (_, level) => level == 0 ? CarSteeringWheel.Build() : null)
        ),
    ];

    public string Name => $"{Type}";

    /// <summary>Returns the path of the part's visible model for a car. Each level of detail has its own suffix.</summary>
    public string PathOf(string car) => $"{BundlePaths.CarParts}{car}/{Type}".ToLowerInvariant();

    public PartType MakeType() =>
        new()
        {
            _uniqueID = (int)Type,
            _name = Name,
            _partParenting = new PartTypeParenting
            {
                _graphicDomain = Domain,
                _parentingRules = Pieces
                    .Select(static piece => new ParentingRule { ParentHotspotName = piece.Node, BundleRootTransformName = piece.Name })
                    .ToList(),
            },
        };

    private static CarPiece[] Wheel(string place, float side, float width) =>
        [
            new($"Stator{place}", $"Brake{place}", CarSkin.Wheel, (_, level) => CarWheel.Stator(width, side, level)),
            new($"Rotor{place}", $"Rotor{place}", CarSkin.Wheel, (car, level) => CarWheel.Rotor(width, car.Livery.Rim, side, level)),
        ];
}
