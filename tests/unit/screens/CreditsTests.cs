using Zorvik.Assets.Screens;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.UI.Credits;
using Zorvik.Tests.Localization;
using Zorvik.Tests.Ui;
using Zorvik.UI;

namespace Zorvik.Tests.Screens;

public sealed class CreditsTests : UiTest
{
    private const int Second = 60;

    private readonly KivoCreditsHolder _holder;
    private readonly SceneObject _settings;

    public CreditsTests()
    {
        StaticConstructorAttribute.Initialize();
        TestTexts.Load(("COMMON_BACK", "Back"), ("OPTIONS_CREDITS", "Credits"));
        UiRect room = UiKit.Box(Canvas, "Room").Fill();
        room.SceneObject.SetActive(false);
        var settings = UiKit.Box(room, "Settings").SceneObject.AddComponent<SettingsMenuPanel>();
        settings._panels = [.. Enumerable.Range(0, 4).Select(i => UiKit.Box(settings, $"{i}").SceneObject)];
        settings._buttons = [.. settings._panels.Select(static page => MakeTab(page))];
        settings._clubLink = UiKit.Button(settings, "");
        _settings = settings.SceneObject;
        _holder = CreditsPage.Add(room, null, settings);
        _holder._objectsToDisable = [_settings, UiKit.Box(room, "Hidden anyway").SceneObject];
        _holder._objectsToDisable[1].SetActive(false);
        _holder._creditsContainer.GetComponentInChildren<KivoCredits>(includeInactive: true)!._text.Text = string.Concat(
            Enumerable.Repeat("Somebody\n", 200)
        );
        room.SceneObject.SetActive(true);
    }

    [Fact]
    public void CreditsScrollExceptWhileThePlayerHoldsThem()
    {
        _holder.Show();
        _holder.Show();
        KivoCredits credits = _holder._creditsContainer.GetComponentInChildren<KivoCredits>()!;
        ScrollView view = credits.GetComponent<ScrollView>()!;
        credits._animationSpeed = 0.5f;
        StepFrames(Second / 2);
        Assert.Equal(1f, view.VerticalNormalizedPosition, 1e-3f);
        StepFrames(Second * 3);
        Assert.InRange(view.VerticalNormalizedPosition, 0.1f, 0.8f);

        credits.OnBeginDrag(null!);
        float positionWhileHeld = view.VerticalNormalizedPosition;
        StepFrames(Second * 2);
        Assert.Equal(positionWhileHeld, view.VerticalNormalizedPosition, 1e-3f);
        credits.OnEndDrag(null!);
        StepFrames(Second * 7 / 2);
        // At the end, the credits start to scroll back.
        float place = view.VerticalNormalizedPosition;
        StepFrames(10);
        Assert.True(view.VerticalNormalizedPosition > place);

        place = view.VerticalNormalizedPosition;
        UiEvents.Execute(
            view.SceneObject,
            new PointerEventData(EventSystem.Current!) { ScrollDelta = new Vector2(0f, -3f) },
            UiEvents.Scroll
        );
        float wheeled = view.VerticalNormalizedPosition;
        StepFrames(Second / 2);
        Assert.True(wheeled < place);
        Assert.Equal(wheeled, view.VerticalNormalizedPosition, 1e-3f);

        Assert.False(_settings.ActiveSelf);
        _holder.Hide();
        Assert.True(_settings.ActiveSelf);
        Assert.False(_holder._objectsToDisable[1].ActiveSelf);
        Assert.False(MenuContext.MenuContextManager.HasModalMenuContextSet);
        Assert.Equal(SettingsMenuCategory.PreferencesTab, _settings.GetComponent<SettingsMenuPanel>()!.LastPanel);
    }

    private static SwapableColorButton MakeTab(SceneObject page)
    {
        var tab = page.AddComponent<SwapableColorButton>();
        tab._text = UiKit.Text(page.Transform, UiStyle.Action, "");
        tab._background = UiKit.Shape(page.Transform, null, Color.White);
        return tab;
    }
}
