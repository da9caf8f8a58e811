/*
 * Draws the map's icons into one sprite sheet when the class is first used, and fills the
 * parameter object that gives the map's menu its sprites. The static constructor registers
 * drawings by name, builds the sheet, indexes the sprites in _sprites and copies some of them to
 * public fields. FillParameters and FillDailyParameters then read those fields and _sprites, so
 * they have to run last. DrawSign composes a disc with an optional sign, and Draw fills one SVG
 * path. DrawChampionship and DrawDealer use DrawSign too, but return single textures apart from
 * the sheet.
 */
using SkiaSharp;
using Vehicle;
using Zorvik.Assets.Ui;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.UI;
using static Zorvik.UI.DaridIconParameters;

namespace Zorvik.Assets.WorldMap;

/// <summary>The map's round icons. The border of a championship's icon shows the player's progress.</summary>
internal static class MapPictures
{
    /// <summary>
    /// The signs below are written for a square of 160 pixels with its centre at (80, 80), and Draw
    /// doesn't scale them. Another Size would move the discs and lights but leave the signs where
    /// they are.
    /// </summary>
    private const int Size = 160;
    private const float Middle = Size * 0.5f;
    /// <summary>
    /// DrawSign derives its circles from this. The widest has a radius of 68 + 4 = 72. Its shadow
    /// lies 6 pixels lower and ends at 80 + 6 + 72 = 158, just inside the image, so a radius more
    /// than 2 pixels larger would be cut off.
    /// </summary>
    private const float Radius = 68f;

    private const string Cup =
        "M52 46 H108 V64 C108 86 96 98 86 100 V110 H102 V120 H58 V110 H74 V100 C64 98 52 86 52 64 Z M40 50 H50 V70 C42 68 40 60 40 50 Z M110 50 H120 C120 60 118 68 110 70 Z";
    private const string Flag = "M54 40 H62 V122 H54 Z M64 44 H112 V84 H64 Z";

    // Seen from above, with the nose at the top.
    private const string Car =
        "M52 30 H108 V39 H86 L88 54 H100 V44 H113 V68 H100 V59 H89 L90 68 L97 76 V94 L91 104 H101 V92 H116 V118 H101 V109 H89 L87 121 H104 V130 H56 V121 H73 L71 109 H59 V118 H44 V92 H59 V104 H69 L63 94 V76 L70 68 L71 59 H60 V68 H47 V44 H60 V54 H72 L74 39 H52 Z M80 72 A6 8 0 0 0 80 88 A6 8 0 0 0 80 72 Z";
    /// <summary>
    /// The circle ends at x = 80.1 instead of 80 because SVG drops an arc that ends where it
    /// starts. The circle runs anticlockwise and the hands clockwise, so Skia's default winding
    /// rule cuts the hands out of the dial.
    /// </summary>
    private const string Watch = "M72 34 H88 V44 H72 Z M80 48 A34 34 0 1 0 80.1 48 Z M76 60 H84 V80 L98 92 L92 98 L76 84 Z";
    /// <summary>
    /// The second outline runs against the first, so the winding rule leaves the space inside the
    /// bow empty. If both ran the same way, it would be filled.
    /// </summary>
    private const string Key = "M62 74 V62 C62 38 98 38 98 62 V74 H106 V114 H54 V74 Z M72 74 H88 V62 C88 52 72 52 72 62 Z";
    private const string Bolt = "M88 34 L54 88 H76 L70 126 L108 70 H84 Z";
    private const string Gift =
        "M44 62 H116 V78 H44 Z M50 82 H76 V120 H50 Z M84 82 H110 V120 H84 Z M76 62 C52 58 58 36 80 58 C102 36 108 58 84 62 Z";
    private const string Shield = "M80 36 L114 50 V80 C114 102 98 116 80 124 C62 116 46 102 46 80 V50 Z";
    private const string Mark =
        "M64 60 C64 38 98 38 98 62 C98 78 86 78 86 92 H74 C74 72 84 72 84 62 C84 52 74 52 74 62 Z M74 100 H87 V113 H74 Z";

    // Two cars side by side, a gate, and a dial.
    private const string TwoCars =
        "M50 54 C50 42 72 42 72 54 V66 H50 Z M50 71 H72 V90 H50 Z M50 95 H72 V114 C72 118 50 118 50 114 Z M88 54 C88 42 110 42 110 54 V66 H88 Z M88 71 H110 V90 H88 Z M88 95 H110 V114 C110 118 88 118 88 114 Z";
    private const string Gate = "M44 46 H116 V70 H106 V118 H96 V70 H64 V118 H54 V70 H44 Z";
    /// <summary>
    /// The pointer's tip is about 38 from the centre at (80, 104), inside the band between the
    /// radii 28 and 42. Both outlines run clockwise, so the overlap stays filled.
    /// </summary>
    private const string Dial = "M38 104 A42 42 0 1 1 122 104 H108 A28 28 0 1 0 52 104 Z M74 106 L98 70 L88 110 A8 8 0 0 1 74 106 Z";

    /// <summary>
    /// Created by this initializer and filled once, at the end of the static constructor.
    /// FillParameters appends to its lists, so a second call would add duplicates.
    /// </summary>
    public static readonly MapDaridIconParameters Parameters = new() { Name = nameof(MapDaridIconParameters) };
    public static readonly Sprite Championship;
    public static readonly Sprite Race;
    public static readonly Sprite Dealer;
    public static readonly Sprite League;
    public static readonly Sprite Reward;
    public static readonly Sprite Challenge;
    public static readonly Sprite Secret;
    public static readonly Sprite LentCar;
    public static readonly Sprite Clock;
    public static readonly Sprite Star;
    public static readonly Sprite EmptyStar;
    public static readonly Sprite Line;
    public static readonly Sprite Glow;
    public static readonly Sprite Halo;

    /// <summary>Icons for the kinds of daily events, without a background.</summary>
    public static readonly UIMapDaridIconFlashEvent.FlashEventIcons Kinds;

    /// <summary>
    /// Shared by the "Dealer" sprite and DrawDealer, so that both have the same ground.
    /// </summary>
    private static readonly Color _dealerBackground = Color.FromHex(0x2D8C6A);
    /// <summary>
    /// Finds a sprite by the name it was registered with. The lookups happen during the static
    /// constructor, so a misspelt name throws there and makes the whole class unusable.
    /// </summary>
    private static readonly Dictionary<string, Sprite> _sprites;

    /// <summary>
    /// Runs before the first use of a member from outside, and after the static field initializers.
    /// That includes _rarities, although it is declared further down.
    /// </summary>
    static MapPictures()
    {
        var sheet = new SpriteAtlas("Map signs", 2048);
        // Holds the names in the order of the sheet.Add calls. The result of Build is read by
        // position, so a sheet.Add without its names.Add would give the sprites after it the wrong
        // names.
        List<string> names = [];
        // The first colour fills the disc and the second its edge. A validated cup keeps the
        // ground and changes the edge from white to UiStyle.Good, while a complete cup changes
        // both.
        Add("Cup", Cup, UiStyle.Accent, Color.White);
        Add("Cup validated", Cup, UiStyle.Accent, UiStyle.Good);
        Add("Cup complete", Cup, Color.FromHex(0x8A6514), UiStyle.Gold);
        Add("Cup locked", Key, Color.FromHex(0x4B5675), UiStyle.Muted);
        Add("Versus", Cup, Color.FromHex(0x7A5CE0), Color.White);
        Add("Ticket", Cup, Color.FromHex(0x1F6FB2), Color.White);
        Add("Race", Flag, UiStyle.Ink, Color.White);
        Add("Race locked", Key, Color.FromHex(0x4B5675), UiStyle.Muted);
        Add("Dealer", Car, _dealerBackground, Color.White);
        Add("Lent car", Car, UiStyle.Accent, UiStyle.Gold);
        Add("Clock", Watch, UiStyle.Ink, Color.White);
        Add("League", Shield, Color.FromHex(0x7A5CE0), UiStyle.Gold);
        Add("Reward", Gift, UiStyle.Gold, Color.White);
        Add("Challenge", Bolt, UiStyle.Sky, Color.White);
        Add("Secret", Mark, Color.FromHex(0x54419C), Color.White);
        // The icon for the kind of event is drawn over these.
        foreach ((DailyEventRarity rarity, Color color) in _rarities)
            Add($"Daily {rarity}", null, color, Color.White);
        // FillDailyParameters shows these two for events that are unrevealed or locked, and so
        // have no rarity colour.
        Add("Daily", null, Color.FromHex(0x54419C), Color.White);
        Add("Daily locked", null, Color.FromHex(0x4B5675), UiStyle.Muted);
        (string, string)[] signs =
        [
            ("Duel", TwoCars),
            ("Derby", Flag),
            ("Checkpoint", Gate),
            ("Radar", Dial),
            ("Unknown", Mark),
            ("Rest", Watch),
            ("Shut", Key),
        ];
        // The loop variables are new in each turn, so a callback keeps its own sign even if the
        // sheet calls it after the loop.
        foreach ((string name, string sign) in signs)
        {
            names.Add(name);
            sheet.Add(name, Size, Size, canvas => Draw(canvas, sign, Color.White));
        }
        // This outline is written for a square of 48 pixels, not 160. "No star" repeats it, so the
        // two strings have to change together to keep the same form.
        names.Add("Star");
        sheet.Add("Star", 48, 48, static canvas =>
            Draw(canvas, "M24 3 L30 17 L45 18 L33 28 L37 43 L24 35 L11 43 L15 28 L3 18 L18 17 Z", UiStyle.Gold)
        );
        names.Add("No star");
        sheet.Add("No star", 48, 48, static canvas =>
            Draw(canvas, "M24 3 L30 17 L45 18 L33 28 L37 43 L24 35 L11 43 L15 28 L3 18 L18 17 Z", UiStyle.Muted.WithAlpha(0.6f))
        );
        names.Add("Line");
        sheet.Add("Line", 16, 16, static canvas => canvas.DrawRect(0f, 0f, 16f, 16f, Picture.Fill(Color.White)));
        // The middle place lies 0.62 * 80 = 49.6 pixels from the centre. Alpha falls slowly from
        // 255 to 190 up to there, then quickly to 0 at the edge.
        AddLight("Glow", [SKColors.White, SKColors.White.WithAlpha(190), SKColors.White.WithAlpha(0)], [0f, 0.62f, 1f]);
        // The halo is only visible around an icon, not over it.
        AddLight("Halo", [SKColors.White.WithAlpha(0), SKColors.White.WithAlpha(210), SKColors.White.WithAlpha(0)], [0.52f, 0.58f, 1f]);
        Sprite[] made = sheet.Build();
        // Pairs name and sprite by index. ToDictionary throws if a name was registered twice.
        _sprites = names.Select((name, place) => (name, made[place])).ToDictionary();
        Championship = _sprites["Cup"];
        Race = _sprites["Race"];
        Dealer = _sprites["Dealer"];
        League = _sprites["League"];
        Secret = _sprites["Secret"];
        LentCar = _sprites["Lent car"];
        Clock = _sprites["Clock"];
        Glow = _sprites["Glow"];
        Halo = _sprites["Halo"];
        // Has to be set before FillParameters, which takes the small sprites of the race modes
        // from it.
        Kinds = new UIMapDaridIconFlashEvent.FlashEventIcons
        {
            _duel = _sprites["Duel"],
            _derby = _sprites["Derby"],
            _checkpoint = _sprites["Checkpoint"],
            _radar = _sprites["Radar"],
            _unrevealed = _sprites["Unknown"],
            _cooldown = _sprites["Rest"],
            _locked = _sprites["Shut"],
        };
        Reward = _sprites["Reward"];
        Challenge = _sprites["Challenge"];
        Star = _sprites["Star"];
        EmptyStar = _sprites["No star"];
        Line = _sprites["Line"];
        // Reads Championship, Dealer, Kinds and _sprites, so it can't move above their
        // assignments.
        FillParameters();

        // Registers a radial gradient. Colors and places pair up by index and need the same
        // length. Place 1 is Middle, 80 pixels from the centre. The halo is brightest at 0.58 * 80
        // = 46.4 pixels, while the edge of a disc is at 72, so the halo has to be shown larger
        // than an icon to surround it.
        void AddLight(string name, SKColor[] colors, float[] places)
        {
            names.Add(name);
            sheet.Add(name, Size, Size, canvas =>
            {
                // Clamp continues the last colour beyond the radius. Both lights end with alpha 0,
                // so the corners of the square stay clear.
                using var light = SKShader.CreateRadialGradient(
                    new SKPoint(Middle, Middle),
                    Middle,
                    colors,
                    places,
                    SKShaderTileMode.Clamp
                );
                using var paint = new SKPaint { Shader = light };
                canvas.DrawRect(0f, 0f, Size, Size, paint);
            });
        }

        // Records the name and the drawing in one step, which keeps names and the sheet in the
        // same order. A null sign gives a bare disc.
        void Add(string name, string? sign, Color ground, Color edge)
        {
            names.Add(name);
            sheet.Add(name, Size, Size, canvas => DrawSign(canvas, sign, ground, edge));
        }
    }

    // Single images, for code that loads them by name.
    public static Texture DrawChampionship() =>
        Picture.Draw("New championships", Size, Size, static canvas => DrawSign(canvas, Cup, UiStyle.Accent, Color.White));

    /// <summary>
    /// Repeats the shape and edge colour of the "Dealer" sprite, as DrawChampionship does for
    /// "Cup". Change both places together, or the single image will differ from the map's icon.
    /// </summary>
    public static Texture DrawDealer() =>
        Picture.Draw("New dealer", Size, Size, static canvas => DrawSign(canvas, Car, _dealerBackground, Color.White));

    /// <summary>
    /// An entry here gives a disc in the sheet, named "Daily" and the rarity, and a set of sprites
    /// in FillDailyParameters, which looks it up by the same name. A rarity listed twice would make
    /// ToDictionary throw.
    /// </summary>
    private static readonly (DailyEventRarity Rarity, Color Color)[] _rarities =
    [
        (DailyEventRarity.Common, Color.FromHex(0x5C6A8F)),
        (DailyEventRarity.Uncommon, Color.FromHex(0x2D8C6A)),
        (DailyEventRarity.Rare, Color.FromHex(0x1F6FB2)),
        (DailyEventRarity.Epic, Color.FromHex(0x7A5CE0)),
        (DailyEventRarity.Legendary, Color.FromHex(0xC98A12)),
    ];

    /// <summary>
    /// Puts the finished sprites into Parameters. A pressed state gets the same sprite as the state
    /// it belongs to, so these sprites don't show a press.
    /// </summary>
    private static void FillParameters()
    {
        Sprite locked = _sprites["Cup locked"];
        Sprite race = _sprites["Race"];
        Sprite shutRace = _sprites["Race locked"];
        // Championships may allow all cars, one class or one car. Add icons for each case.
        ChampSoloInfos[] championships =
        [
            new(),
            .. Enum.GetValues<Class>().Select(static each => new ChampSoloInfos(each)),
            .. SoldCars().Select(static car => new ChampSoloInfos(car)),
        ];
        // With 5 classes and 20 sold cars, for example, this adds 1 + 5 + 20 = 26 entries. They
        // differ in what they allow, not in their sprites.
        foreach (ChampSoloInfos solo in championships)
        {
            solo._spriteNormal = Championship;
            solo._spritePressed = Championship;
            solo._spriteLocked = locked;
            solo._spriteLockedPressed = locked;
            solo._spriteComplete = _sprites["Cup complete"];
            solo._spriteCompletePressed = _sprites["Cup complete"];
            solo._spriteValidated = _sprites["Cup validated"];
            solo._spriteValidatedPressed = _sprites["Cup validated"];
            Parameters._champSoloInfos._champInfosList.Add(solo);
        }
        Parameters._champSoloInfos._raceInfosList.Add(MakeRace());
        (IconInfosChampPvP, string)[] contests =
        [
            (Parameters._champPvPInfos, "Versus"),
            (Parameters._champPvPTicketInfos, "Ticket"),
            (Parameters._champLeagueInfos, "League"),
        ];
        // The coming soon and finished states of a contest share the locked sprite, so a player
        // can't tell the three apart by the icon.
        foreach ((IconInfosChampPvP list, string name) in contests)
        {
            Sprite sign = _sprites[name];
            list._champInfosList.Add(
                new ChampPvPInfos
                {
                    _spriteNormal = sign,
                    _spritePressed = sign,
                    _spriteLocked = locked,
                    _spriteLockedPressed = locked,
                    _spriteComingSoon = locked,
                    _spriteComingSoonPressed = locked,
                    _spriteFinished = locked,
                    _spriteFinishedPressed = locked,
                }
            );
            list._raceInfosList.Add(MakeRace());
        }
        (MapElementType, RaceModeType, Sprite?)[] modes =
        [
            (MapElementType.RaceDerby, RaceModeType.Derby, Kinds.Derby),
            (MapElementType.RaceTimeAttack, RaceModeType.TimeAttack, Kinds.Duel),
        ];
        // Both modes have the same large race icon, and just the small sprite distinguishes them.
        foreach ((MapElementType type, RaceModeType mode, Sprite? kind) in modes)
        {
            Parameters._gameModeInfos._spriteInfos.Add(
                new GameModeSpriteInfos(type, mode)
                {
                    _spriteNormal = race,
                    _spritePressed = race,
                    _spriteMiniNormal = kind,
                    _spriteMiniPressed = kind,
                }
            );
        }
        FillDailyParameters(locked);
        foreach (SubClass each in Enum.GetValues<SubClass>())
        {
            Parameters._vehicleDealerInfos._spriteInfos.Add(
                new VehicleDealerSpriteInfos(each) { _spriteNormal = Dealer, _spritePressed = Dealer }
            );
        }

        // Returns a new object for each list, so that a change to the races of one list doesn't
        // reach the others.
        RaceInfos MakeRace() =>
            new()
            {
                _spriteNormal = race,
                _spritePressed = race,
                _spriteLocked = shutRace,
                _spriteLockedPressed = shutRace,
            };
    }

    /// <summary>
    /// Unrevealed and locked events get bare discs on the map, because the icon of their kind goes
    /// on top. Their shortcuts get discs that already have a sign.
    /// </summary>
    private static void FillDailyParameters(Sprite locked)
    {
        DailySoloInfos daily = Parameters._dailyEventSoloInfos;
        Sprite secret = _sprites["Secret"];
        Sprite plain = _sprites["Daily"];
        Sprite shut = _sprites["Daily locked"];
        daily._unrevealed = plain;
        daily._unrevealedPressed = plain;
        daily._unrevealedOutScreen = plain;
        daily._unrevealedOutScreenPressed = plain;
        daily._locked = shut;
        daily._lockedPressed = shut;
        daily._lockedOutScreen = shut;
        daily._lockedOutScreenPressed = shut;
        daily._shortcutUnrevealed = secret;
        daily._shortcutUnrevealedPressed = secret;
        daily._shortcutLocked = locked;
        daily._shortcutLockedPressed = locked;
        // One disc serves a rarity in its normal, off-screen, cooldown and shortcut states.
        foreach ((DailyEventRarity rarity, Color _) in _rarities)
        {
            Sprite sign = _sprites[$"Daily {rarity}"];
            daily._dailySpriteInfos.Add(
                new DailySoloSpriteInfos(rarity)
                {
                    _spriteNormal = sign,
                    _spritePressed = sign,
                    _spriteOutScreen = sign,
                    _spriteOutScreenPressed = sign,
                    _spriteNormalCooldown = sign,
                    _spriteNormalCooldownPressed = sign,
                    _spriteOutScreenCooldown = sign,
                    _spriteOutScreenCooldownPressed = sign,
                    _spriteShortcut = sign,
                    _spriteShortcutPressed = sign,
                }
            );
        }
    }

    private static IEnumerable<int> SoldCars() => Catalogs.MapRecords.SoldCars;

    /// <summary>
    /// Paints from back to front: shadow, edge, ground, a faint inner ring, then the sign. The
    /// ground's radius is 68 - 5 = 63 and covers the edge's 72 except for a rim of 9 pixels, so the
    /// order can't change.
    /// </summary>
    private static void DrawSign(SKCanvas canvas, string? sign, Color ground, Color edge)
    {
        canvas.DrawCircle(Middle, Middle + 6f, Radius + 4f, Picture.Fill(Color.Black.WithAlpha(0.35f)));
        canvas.DrawCircle(Middle, Middle, Radius + 4f, Picture.Fill(edge));
        canvas.DrawCircle(Middle, Middle, Radius - 5f, Picture.Fill(ground));
        canvas.DrawCircle(Middle, Middle, Radius - 12f, Picture.Stroke(Color.White.WithAlpha(0.14f), 3f));
        if (sign is not null)
            Draw(canvas, sign, Color.White);
    }

    /// <summary>
    /// Fills the shape in its own coordinates, so its numbers have to suit the size of the image.
    /// The path holds native memory, which the using declaration releases after the drawing.
    /// </summary>
    private static void Draw(SKCanvas canvas, string shape, Color color)
    {
        using SKPath path = SKPath.ParseSvgPathData(shape);
        canvas.DrawPath(path, Picture.Fill(color));
    }
}
