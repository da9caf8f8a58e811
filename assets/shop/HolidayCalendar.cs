using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Catalogs.ChristmasPass;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Shop;

/// <summary>The holiday calendar, and its button on the menu's first page.</summary>
internal sealed class HolidayCalendar : IMenuArea, IScreenTexts
{
    private const int Columns = 7;
    private const int Rows = 4;
    private const float Width = 1660f;
    private const float Height = 920f;
    private const float Door = 138f;
    private const float Gap = 14f;
    private const float LargeWidth = 420f;

    public static GameText[] Texts =>
        [
            new("HOLIDAY_OPEN", "Open", "Ouvrir", "Öffnen", "Abrir", "Apri"),
            new(
                "HOLIDAY_END",
                "You can open the doors until %%date%%.",
                "Les portes s'ouvrent jusqu'au %%date%%.",
                "Die Türen lassen sich bis %%date%% öffnen.",
                "Las puertas se abren hasta el %%date%%.",
                "Le porte si aprono fino al %%date%%."
            ),
            new(
                "HOLIDAY_SEE_PASS",
                "All gifts with the pass",
                "Tous les cadeaux avec le pass",
                "Alle Geschenke mit dem Pass",
                "Todos los regalos con el pase",
                "Tutti i regali con il pass"
            ),
            new("HOLIDAY_WITH_PASS", "With pass", "Avec pass", "Mit Pass", "Con pase", "Con pass"),
            new(
                "COMMON_SEE_OFFER",
                "Yours with the pass",
                "À vous avec le pass",
                "Mit dem Pass deins",
                "Tuyo con el pase",
                "Tuo con il pass"
            ),
            new("COMMON_RETRIEVE", "Collect", "Récupérer", "Abholen", "Recoger", "Ritira"),
        ];

    private static readonly List<ChristmasPassDay> _days = HolidayRecords.BuildPass().Days;

    public static void AddTo(MenuParts menu)
    {
        UiRect root = UiKit.Box(menu.Popups, "Holidays").Fill();
        root.SceneObject.AddComponent<CanvasGroup>();
        var calendar = root.SceneObject.AddComponent<ChristmasCalendar>();
        UiRect stage = UiKit.Box(root, "Window").Fill();
        calendar._modalPanel = stage.SceneObject;
        calendar._modalPanel.SetActive(false);
        calendar._creditSpritePath = ShopPictures.TicketsOf(0);
        calendar._ressourcePointSpritePath = ShopPictures.PointsOf(0);
        var window = new WindowFrame(stage, "SHOP_HOLIDAYS", calendar.Hide, Width, Height);
        UiRect doors = UiKit.Box(window.Content, "Doors").Sized(height: Rows * (Door + Gap));
        calendar._calendarSlotArray = Enumerable
            .Range(0, Columns * Rows)
            .Select(day =>
                AddDoor(calendar, doors, day, Door, Door)
                    .At(UiAnchor.TopLeft, day % Columns * (Door + Gap), -(day / Columns) * (Door + Gap), Door, Door)
            )
            .ToArray();
        calendar._bigRewardSlot = AddDoor(calendar, doors, _days.Count - 1, LargeWidth, Rows * (Door + Gap) - Gap)
            .At(UiAnchor.TopRight, 0f, 0f, LargeWidth, Rows * (Door + Gap) - Gap);
        calendar._seeOfferButton = window
            .AddAnswer(calendar.ShowSeeOfferPopUp, isMain: true)
            .Sized(560f, UiStyle.ButtonHeight)
            .WithText("HOLIDAY_SEE_PASS")
            .SceneObject;
        calendar._endText = UiKit
            .Paragraph(window.Title.Transform.Parent!, UiStyle.Small, UiStyle.Muted, UiAnchor.MiddleLeft)
            .At(UiAnchor.BottomLeft, 56f, 56f, 900f, UiStyle.ButtonHeight)
            .WithText("HOLIDAY_END")
            .Localized();
        Image blocker = UiKit.Shape(doors, null, Color.Clear, "Blocker").Fill();
        blocker.BlocksPointers = true;
        calendar._rayCastBlocker = blocker.SceneObject;
        calendar._rayCastBlocker.SetActive(false);
        calendar._defaultSelectable = calendar._calendarSlotArray[0].SceneObject;
        AddButton(menu, calendar);
    }

    /// <param name="day">From 0. Special days have their own parcel.</param>
    private static ChristmasCalendarSlots AddDoor(ChristmasCalendar calendar, Component parent, int day, float width, float height)
    {
        bool isLarge = width > Door;
        bool isSpecial = day < _days.Count && _days[day].IsSpecialDay;
        string parcel = ShopPictures.ParcelOf(day, isSpecial);
        float size = isLarge ? 250f : 66f;
        Image ground = UiKit.Panel(parent, UiStyle.Line.WithAlpha(0.45f), name: "Door");
        var door = ground.SceneObject.AddComponent<ChristmasCalendarSlots>();
        door.ChristmasCalendarRef = calendar;
        door._normalDayColor = Color.FromHex(0x2F8F6B);
        door._specialDayColor = UiStyle.Accent;
        door._lockedDateColor = UiStyle.Muted;
        door._openDateColor = UiStyle.Text;
        door._button = UiKit.Control<ButtonClassic>(ground).OnClick(door.Claim);
        door._button.Navigation = ShopTiles.Free;
        Image open = door._openGradient = UiKit.Panel(ground, Color.White, name: "Day").Fill();
        door._borderGradient = open.SceneObject;
        UiRect gift = UiKit.Box(ground, "Gift").Fill();
        door._openContainer = gift.SceneObject;
        UiKit.Panel(gift, UiStyle.Ink.WithAlpha(0.45f), name: "Room").Fill(6f, 6f, 6f, 6f);
        float line = isLarge ? 76f : 36f;
        door._rewardImage = UiKit
            .Shape(gift, null, Color.White, "Picture")
            .At(UiAnchor.MiddleCenter, isLarge ? 0f : -32f, isLarge ? 8f : 4f, size, size);
        door._rewardImage.KeepsAspectRatio = true;
        door._rewardNumberText = UiKit
            .Fit(UiKit.Text(gift, isLarge ? UiStyle.WindowTitle : UiStyle.Action, "", UiStyle.Gold, UiAnchor.MiddleRight))
            .At(UiAnchor.BottomRight, -14f, line + 10f, isLarge ? 120f : 66f, isLarge ? 70f : 38f);
        door._claimContainer = AddLine("COMMON_RETRIEVE", UiStyle.Gold, UiStyle.Ink);
        door._passContainer = AddLine("HOLIDAY_WITH_PASS", UiStyle.Ink, UiStyle.Muted);
        Image taken = UiKit.Panel(gift, UiStyle.Ink.WithAlpha(0.65f), name: "Taken").Fill(6f, 6f, 6f, 6f);
        UiKit.Shape(taken, UiShapes.Check, UiStyle.Good, "Tick").At(UiAnchor.MiddleCenter, 0f, 0f, 60f, 60f);
        door._grayRewardImage = taken.SceneObject;
        UiRect closed = AddParcel("Closed", 1f);
        UiKit
            .Fit(UiKit.Text(closed, UiStyle.Action, "", UiStyle.Text, UiAnchor.MiddleCenter))
            .At(UiAnchor.BottomCenter, 0f, isLarge ? 40f : 6f, width - 20f, 36f)
            .WithText("HOLIDAY_OPEN");
        door._availableContainer = closed.SceneObject;
        door._lockedImage = AddLocked("Locked", UiStyle.Muted);
        door._specialDayGrayImage = AddLocked("Special", UiStyle.Gold);
        // The game enlarges the dates of special days. A smaller font keeps them from covering the parcel.
        float dateSize =
            isLarge ? 54f
            : isSpecial ? 24f
            : 30f;
        door._dateText = UiKit
            .Text(ground, new TypeStyle(UiStyle.Digits, dateSize), "")
            .At(UiAnchor.TopLeft, 14f, isSpecial && !isLarge ? -2f : -8f, 90f, isLarge ? 70f : 42f);
        door._freeRewardAnimation = UiKit
            .Shape(ground, null, Color.White, "Small gift")
            .At(UiAnchor.TopRight, -6f, -4f, isLarge ? 130f : 62f, isLarge ? 90f : 43f);
        door._freeRewardAnimation.KeepsAspectRatio = true;
        return door;

        SceneObject AddLine(string text, Color ground, Color ink)
        {
            Image place = UiKit.Panel(gift, ground, name: text).At(UiAnchor.BottomCenter, 0f, 6f, width - 12f, line);
            UiKit
                .Fit(UiKit.Text(place, isLarge ? UiStyle.Heading : UiStyle.Action, "", ink, UiAnchor.MiddleCenter))
                .Fill(6f, 0f, 6f)
                .WithText(text);
            return place.SceneObject;
        }

        UiRect AddParcel(string name, float opacity)
        {
            UiRect room = UiKit.Box(ground, name).Fill();
            float wide = isLarge ? 520f : 120f;
            Image picture = UiKit
                .Shape(room, null, Color.White.WithAlpha(opacity), "Parcel")
                .At(UiAnchor.MiddleCenter, isLarge ? 0f : 22f, isLarge ? 20f : 6f, wide, wide * 0.69f);
            picture.SceneObject.AddComponent<StreamedImage>()._imagePath = parcel;
            return room;
        }

        SceneObject AddLocked(string name, Color color)
        {
            UiRect room = AddParcel(name, 0.35f);
            UiKit.Shape(room, UiShapes.Lock, color, "Lock").At(UiAnchor.BottomRight, -8f, 8f, isLarge ? 80f : 34f, isLarge ? 80f : 34f);
            return room.SceneObject;
        }
    }

    /// <summary>Adds the button, which is only visible during the holidays.</summary>
    private static void AddButton(MenuParts menu, ChristmasCalendar calendar)
    {
        ButtonClassic button = UiKit.Button(DuelPages.FindNewsPlace(menu.Menu, 1), "").Fill().WithText("SHOP_HOLIDAYS");
        var update = button.SceneObject.AddComponent<ChristmasButtonUpdate>();
        update._christmasCalendar = calendar;
        button.OnClick(update.OnClick);
        Image call = UiKit.Shape(button, UiShapes.Disc, UiStyle.Accent, "Calls").At(UiAnchor.TopRight, 12f, 12f, 34f, 34f);
        UiKit.Text(call, UiStyle.Small, "!", UiStyle.Text, UiAnchor.MiddleCenter).Fill();
        update._highLightImage = call.SceneObject;
        update._passOwnedImage = UiKit
            .Shape(button, UiShapes.Disc, UiStyle.Gold, "Pass")
            .At(UiAnchor.MiddleLeft, 24f, 0f, 22f, 22f)
            .SceneObject;
        button.SceneObject.AddComponent<KivoChristmasPassActivator>()._componentsToDisable.AddRange([update, calendar]);
    }
}
