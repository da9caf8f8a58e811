/*
 * Translates the material names of the track into the number that the collision and tyre sounds
 * take as their "material" parameter. GetMaterialValue looks the name up in a fixed table and
 * falls back to Road for null or unknown names.
 */
namespace Vehicle;

// Sounds of surfaces.
public sealed partial class Actor
{
    /// <summary>
    /// Also a key of the table below, so a hit between two cars sounds like a metal wall, 9.5.
    /// </summary>
    private const string Sound_MaterialName_VehiclesCollision = "Block_col_ObstacleMetal";
    private const float Road = 0.5f;

    /// <summary>
    /// Materials with the same number sound alike. Names must match exactly, including case. A new
    /// material without an entry here is treated as Road.
    /// </summary>
    private static readonly Dictionary<string, float> MaterialValues = new()
    {
        ["Block_col_Concrete"] = 1.5f,
        ["Block_col_Dirt"] = 2.5f,
        ["Block_col_AsphaltORDes"] = 2.5f,
        ["Block_col_AsphaltORMed"] = 2.5f,
        ["Block_col_AsphaltORGre"] = 2.5f,
        ["Block_col_Grass"] = 3.5f,
        ["Block_col_GrassTrack"] = 3.5f,
        ["Block_col_KivoGrass"] = 3.5f,
        ["Block_col_Gravel"] = 4.5f,
        ["Block_col_Gravels"] = 4.5f,
        ["Block_col_Pavement"] = 5.5f,
        ["Block_col_Rumbles"] = 5.5f,
        ["Block_col_RedSand"] = 6.5f,
        ["Block_col_Sand"] = 7.5f,
        ["Block_col_KivoSand"] = 7.5f,
        ["Block_col_Snow"] = 8.5f,
        [Sound_MaterialName_VehiclesCollision] = 9.5f,
        ["Block_col_WallMetal"] = 9.5f,
        ["Block_col_WallMetal1"] = 9.5f,
        ["Block_col_ObstaclePlastic"] = 10.5f,
        ["Block_col_WallPlastic"] = 10.5f,
        ["Block_col_WallTyre"] = 10.5f,
        ["Block_col_WallConcrete"] = 11.5f,
        ["Block_col_ObstacleStone"] = 11.5f,
        ["Block_col_WallStone"] = 11.5f,
        ["Block_col_ObstacleWood"] = 12.5f,
        ["Block_col_WallWood"] = 12.5f,
        ["Block_col_Wood"] = 13.5f,
    };

    /// <summary>Returns the sound parameter for a material of the track. Unknown materials sound like a road.</summary>
    public static float GetMaterialValue(string? materialName) => MaterialValues.GetValueOrDefault(materialName ?? "", Road);
}
