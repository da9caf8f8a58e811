using Zorvik.Assets.Series;
using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Network;
using static Zorvik.Assets.Cars.Paint.LiveryColors;

namespace Zorvik.Assets.Cars.Paint;

/// <summary>A livery that players can choose for the academy's car.</summary>
/// <param name="Id">The livery's number, from 0. Stored with players' cars, so new liveries must be added at the end.</param>
/// <param name="Colors">The default colours, one for each slot.</param>
internal sealed record PaintedLivery(
    int Id,
    string Name,
    Unlock Unlock,
    int[] Colors,
    Action<LiveryBrush> Draw,
    bool TakesStickers = true,
    bool IsVip = false
)
{
    private const string Folder = "vehicles/paint/";

    /// <summary>All liveries. A new player's car has the first one.</summary>
    public static readonly PaintedLivery[] All =
    [
        new(0, "Academy", Unlock.Free, DefaultCustomization.Colors, static brush => brush.Pattern(LiveryPattern.Slashes)),
        new(1, "Plain", Unlock.Free, [Sky], static brush => brush.Cover(0)),
        new(2, "Horizon", Unlock.Free, [Paper, Sea, Night], LiveryDesigns.Horizon),
        new(3, "Pinstripe", Unlock.Free, [Pine, Sun, Paper], LiveryDesigns.Pinstripe),
        new(4, "Chevron", Unlock.In(8), [Night, Orange, Paper], LiveryDesigns.Chevron),
        new(5, "Finish", Unlock.In(7), [Signal, Paper, Night], LiveryDesigns.Finish),
        new(6, "Thunder", Unlock.In(6), [Night, Sun, Sky], LiveryDesigns.Thunder),
        new(7, "Pixels", Unlock.In(4), [Plum, Mint, Night], LiveryDesigns.Pixels),
        new(8, "Flames", Unlock.For(6), [MatteBlack, Signal, Sun], LiveryDesigns.Flames),
        new(9, "Camouflage", Unlock.ForPoints(500), [MatteOlive, Sand, MatteBlack], LiveryDesigns.Camouflage),
        new(10, "Sunrise", Unlock.For(9, 8), [Wine, Orange, Sun], LiveryDesigns.Sunrise),
        new(11, "Waves", Unlock.ForPoints(800, 8), [Paper, Sea, Sky], LiveryDesigns.Waves),
        new(12, "Twilight", Unlock.For(12, 7), [Violet, Rose, Orange], LiveryDesigns.Twilight),
        new(13, "Honeycomb", Unlock.ForPoints(1200, 6), [Sun, Night, Paper], LiveryDesigns.Honeycomb),
        new(14, "Splash", Unlock.Reward, [Paper, Rose, Sea], LiveryDesigns.Splash),
        new(15, "Champion", Unlock.Reward, [Night, Gold, Gold], LiveryDesigns.Champion),
        new(16, "Facets", Unlock.For(18, 5), [Silver, Violet], LiveryDesigns.Facets, TakesStickers: false, IsVip: true),
        new(17, "Snowfall", Unlock.Reward, [Sea, Paper, Sky], LiveryDesigns.Snowfall),
    ];

    public int UniqueID => SeriesIds.PaintedLiveries + Id;
    public string TextId => $"LIVERY_{Name.ToUpperInvariant()}";

    // Paths of the livery's mask and picture.
    public string MaskPath => $"{Folder}{Name}".ToLowerInvariant();
    public string IconPath => $"{Folder}icons/{Name}".ToLowerInvariant();

    /// <summary>All paints for each slot, starting with the default one.</summary>
    public List<List<int>> AllowedColors => [.. Colors.Select(static usual => (List<int>)[usual, .. Ids.Where(id => id != usual)])];

    public MasterLiveryDescription Write(MasterLiveryDescription livery)
    {
        livery._workName = Name;
        livery._localizedName = new(TextId);
        livery._colorsIds = AllowedColors;
        // Every livery must list all three slots.
        while (livery._colorsIds.Count < MasterLiveryDescription.MAX_COLORS_COUNT)
            livery._colorsIds.Add([-1]);
        livery._noStickerAllowed = !TakesStickers;
        livery._isVipOnly = IsVip;
        livery._texturePath = new(MaskPath, Path.GetFileName(MaskPath));
        livery._iconPath = new(IconPath, Path.GetFileName(IconPath));
        Unlock.Write(livery);
        return livery;
    }
}
