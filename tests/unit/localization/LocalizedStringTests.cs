using Database;
using Zorvik.Localization;

namespace Zorvik.Tests.Localization;

public sealed class LocalizedStringTests : GameTest
{
    private const string Known = "GARAGE_TITLE";
    private const string BuiltIn = "COMMON_QUIT";

    [Fact]
    public void LocalizedStringFollowsTheLanguageOrABuiltInText()
    {
        LocalizationCatalog catalog = TestTexts.Load((Known, "Garage"));
        TestTexts.Add(catalog, "ger", (Known, "Werkstatt"));
        LanguageManager languages = AddLanguages();
        LocalizedString title = new(Known);
        LocalizedString quit = new(BuiltIn);
        LocalizedString unknown = new("NOWHERE");
        Assert.Equal("Garage", title.Text);
        Assert.Equal("Quit", quit.Text);
        Assert.Equal("", unknown.Text);

        var heard = new List<string>();
        title.TextLoadedEvent += (identifier, text) => heard.Add($"{identifier}={text}");
        languages.ChangeLanguage("deu", save: false);
        Assert.Equal(("Werkstatt", "Quit"), (title.Text, quit.Text));
        Assert.Equal([$"{Known}=Werkstatt"], heard);

        Assert.False(title.SetIdentifier("NOWHERE"));
        Assert.Equal((Known, "Werkstatt"), (title.Identifier, title.Text));
        Assert.True(title.SetIdentifier(BuiltIn));
        Assert.Equal((BuiltIn, "Quit"), (title.Identifier, title.Text));
        Assert.True(title.Equals(quit) && !title.Equals(unknown));
    }

    [Fact]
    public void LocalizedStringsAreResolvedWhenTheCatalogIsLoaded()
    {
        LocalizationCatalog catalog = TestTexts.Load();
        catalog.IsCatalogLoaded = false;
        AddLanguages();
        LocalizedString changed = new("SHOP");
        LocalizedString same = new("SHOP");
        LocalizedString early = new(BuiltIn);
        Assert.False(changed.SetIdentifier(Known));
        Assert.Equal("", changed.Text);
        Assert.Equal("", same.Text);
        Assert.Equal("Quit", early.Text);

        // A listener that creates strings must not disturb the others.
        changed.TextLoadedEvent += static (_, _) => new LocalizedString(Known).Init();
        catalog.CurrentLocalization!.Strings[Known] = "Garage";
        catalog.CurrentLocalization.Strings["SHOP"] = "Shop";
        catalog.IsCatalogLoaded = true;
        catalog.RaiseLoadedEvent();
        Assert.Equal(("Garage", "Shop"), (changed.Text, same.Text));

        catalog.CurrentLocalization.Strings["SHOP"] = "Store";
        catalog.RaiseLoadedEvent();
        Assert.Equal("Store", same.Text);
    }

    [Fact]
    public void GarbageCollectedLocalizedStringsAreRemovedInSteps()
    {
        // Remove the program's permanent strings from the manager, so that they aren't counted.
        LocalizedStringsManager.Nullify();
        var manager = LocalizedStringsManager.Instance;
        MakeStrings(100);
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        var referenced = new LocalizedString(Known);
        var sweep = manager.ClearRoutine();
        var counts = new List<int>();
        for (int i = 0; i < 3; i++)
        {
            sweep.MoveNext();
            counts.Add(manager.Count);
        }
        Assert.Equal([61, 21, 1], counts);
        Assert.Equal(Known, referenced.Identifier);
    }

    [System.Runtime.CompilerServices.MethodImpl(System.Runtime.CompilerServices.MethodImplOptions.NoInlining)]
    private static void MakeStrings(int count)
    {
        for (int i = 0; i < count; i++)
            _ = new LocalizedString();
    }

    private static LanguageManager AddLanguages()
    {
        LanguageManager languages = new SceneObject("languages").AddComponent<GameLanguageManager>();
        LocalizedStringsManager.Instance.Initialize(languages);
        return languages;
    }
}
