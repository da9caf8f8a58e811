namespace Zorvik.Assets.Cars;

/// <summary>Adds pieces of cars with their materials.</summary>
internal sealed class CarMaterials(ContentOutput content, Material paint)
{
    private readonly Material _bare = content.From<VehicleMaterials, Material>(VehicleMaterials.Bodywork);
    private readonly Material _wheel = content.From<VehicleMaterials, Material>(VehicleMaterials.Wheel);
    private readonly Material _lamps = content.From<VehicleMaterials, Material>(VehicleMaterials.Lamps);
    private readonly Material _glow = content.From<VehicleMaterials, Material>(VehicleMaterials.Glow);
    private readonly Dictionary<CarShape, CarOcclusion> _occlusions = [];

    /// <summary>Adds the renderer of a piece. Returns null for a piece that this level of detail omits.</summary>
    public Renderer? Show(SceneObject at, CarPlan car, CarPiece piece, int level)
    {
        if (piece.Build(car, level) is not { } mesh)
            return null;
        // Wheels turn, and lamps shine.
        if (piece.Skin is CarSkin.Painted or CarSkin.Bare)
            GetOcclusion(car).Shade(mesh, piece);
        Material[] materials = piece.Skin switch
        {
            CarSkin.Painted => [paint, _bare],
            CarSkin.Bare => [_bare],
            CarSkin.Wheel => [_wheel],
            _ => [_lamps, _glow],
        };
        return at.Child($"{piece.Name}_RES{level}").WithMesh(mesh, materials[..mesh.SubMeshCount]).GetComponent<Renderer>();
    }

    private CarOcclusion GetOcclusion(CarPlan car)
    {
        if (!_occlusions.TryGetValue(car.Shape, out CarOcclusion? occlusion))
        {
            occlusion = new CarOcclusion(car);
            _occlusions[car.Shape] = occlusion;
        }
        return occlusion;
    }
}
