using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Kivo.Rendering.Sticker;
using View = Zorvik.Assets.Cars.LiverySheet.View;

namespace Zorvik.Assets.Cars.Paint;

/// <summary>The sticker positions on the academy's car. Each position is twice as wide as it is high.</summary>
internal static class StickerPlaces
{
    // Each position can also hold a name or number. Each character is a separate sticker with its own ID: position 1 uses the IDs 110 to 112,
    // position 2 uses 120 to 122.
    private const int FirstCharacterId = 100;
    private const int CharacterIdsPerPlace = 10;
    private const int CharactersPerPlace = 3;

    /// <summary>
    /// The IDs are stored with players' cars. Z, Across and Width are in metres. Across is the centre's height in the side views, and its distance to
    /// the right in the view from above.
    /// </summary>
    private static readonly (int Id, string Name, View View, float Z, float Across, float Width)[] _all =
    [
        (1, "Nose", View.Top, 2.27f, 0f, 0.3f),
        (2, "Engine cover, right", View.Right, -0.8f, 0.83f, 0.5f),
        (3, "Engine cover, left", View.Left, -0.8f, 0.83f, 0.5f),
        (4, "Sidepod, right", View.Right, -0.42f, 0.36f, 0.7f),
        (5, "Sidepod, left", View.Left, -0.42f, 0.36f, 0.7f),
        (6, "Cockpit, right", View.Right, 1.02f, 0.42f, 0.5f),
        (7, "Cockpit, left", View.Left, 1.02f, 0.42f, 0.5f),
        (8, "Rear wing, right", View.Right, -2.365f, 0.57f, 0.22f),
        (9, "Rear wing, left", View.Left, -2.365f, 0.57f, 0.22f),
    ];

    public static IEnumerable<int> Ids => _all.Select(static place => place.Id);

    public static List<StickerLocationDescription> Build() =>
        _all.Select(static place =>
            {
                bool isNose = place.View == View.Top;
                float width = place.Width;
                float height = width * 0.5f;
                Rect rect = LiverySheet.GetTexturePosition(
                    place.View,
                    place.Z,
                    place.Across,
                    isNose ? height : width,
                    isNose ? width : height
                );
                return new StickerLocationDescription
                {
                    _id = place.Id,
                    _workName = place.Name,
                    _uvOrigin = rect.Position,
                    _uvSize = rect.Size,
                    _turn = place.View switch
                    {
                        View.Top => StickerTurn.FromFront,
                        View.Left => StickerTurn.Mirrored,
                        _ => StickerTurn.Upright,
                    },
                    _alphaNumericStickerLocation = new AlphaNumericStickerLocation
                    {
                        _id = FirstCharacterId + place.Id * CharacterIdsPerPlace,
                        _uvOrigin = rect.Position,
                        _uvSize = rect.Size,
                        _maxCharacters = CharactersPerPlace,
                        _characterUvDirection = Vector2.Right,
                    },
                };
            })
            .ToList();
}
