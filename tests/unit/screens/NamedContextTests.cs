using Rewards;
using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Zorvik.Tests.Ui;

/// <summary>Contexts of particular screens, such as the options menu, and the buttons of the header.</summary>
public sealed class NamedContextTests : GameTest
{
    private sealed class Prize : IRewardUI;

    private static MenuContextManager Menus => MenuContext.MenuContextManager;

    [Fact]
    public void CancelDoesNotCloseRewardSeasonEndAndIntroScreens()
    {
        MenuContext[] all =
        [
            new MenuContextRewardMessage(Make<Prize>(), null),
            new MenuContextSeasonEndMenu(Make<LeagueSeasonEndMenu>(), null),
            new MenuContextCameraIntro(Make<Prize>(), null),
            new MenuContextDealerCongrats(Make<Prize>(), null),
        ];
        foreach (MenuContext context in all)
        {
            Menus.PushContext(context);
            context.OnCancel(null);
            Assert.Same(context, Menus.GetLastContext());
            Assert.Equal(2565, (int)context.Flags);
            context.Pop();
        }
        Assert.Equal(2567, (int)new MenuContextAchievement(null, null).Flags);
    }

    [Fact]
    public void InvitationMenuReplacesTheFriendListUntilItCloses()
    {
        UISocialMenu friends = Make<UISocialMenu>();
        UIInvitationMenu invitation = Make<UIInvitationMenu>();
        Menus.PushContext(new MenuContextSocial(friends, UISocialMenu.SocialCategory.FriendList, null));
        Assert.True(friends.IsEnabled());
        Menus.PushContext(new MenuContextInvitation(invitation));
        Assert.Equal((false, true), (friends.IsEnabled(), invitation.IsEnabled()));
        Menus.GetLastContext()!.OnCancel(null);
        Assert.Equal((true, false), (friends.IsEnabled(), invitation.IsEnabled()));
        Menus.GetLastContext()!.OnCancel(null);
        Assert.False(friends.IsEnabled());
        Assert.Null(Menus.GetLastContext());
    }

    [Fact]
    public void PlayerInfoPanelReplacesAMenuUntilThePanelCloses()
    {
        SceneObject board = new("board");
        var context = new MenuContextPlayerInfoPanel(Make<Prize>(), board, null);
        int hidden = 0;
        context.HidePlayerInfoPanel = () => hidden++;
        Menus.PushContext(context);
        Assert.False(board.ActiveSelf);
        Menus.OnSlide();
        context.OnCancel(null);
        Assert.Equal((2, true), (hidden, board.ActiveSelf));
    }

    [Fact]
    public void OptionsMenuSwitchesTabsInOrder()
    {
        UIOptionMenu menu = Make<UIOptionMenu>();
        Transform page = new SceneObject("page", typeof(UiRect)).Transform;
        page.SetParent(menu.Transform);
        UIOptionMenu.OptionCategory[] subjects =
        [
            UIOptionMenu.OptionCategory.Audio,
            UIOptionMenu.OptionCategory.Race,
            UIOptionMenu.OptionCategory.Flags,
            UIOptionMenu.OptionCategory.Help,
        ];
        foreach (UIOptionMenu.OptionCategory subject in subjects)
        {
            var tab = new SceneObject($"{subject}", typeof(UiRect), typeof(Button));
            tab.Transform.SetParent(page);
            Subject panel = new SceneObject("panel", typeof(UiRect)).AddComponent<Subject>();
            panel.Transform.SetParent(page);
            panel._category = subject;
            panel._tab = tab.GetComponent<Button>();
            menu._panels.Add(panel);
        }
        // The page for choosing a country's flag is opened separately, and skipped here.
        menu._panelNavigationOrder = [.. subjects];
        var context = new MenuContextOption(menu, UIOptionMenu.DisplayMode.Complete, null);
        Menus.PushContext(context);
        List<UIOptionMenu.OptionCategory> seen = [menu.CurrentPanel!.Category];
        menu.OnDisplayPanel += panel => seen.Add(panel.Category);
        for (int i = 0; i < 3; i++)
            context.OnAlternativeAxisRight(null);
        context.OnAlternativeAxisLeft(null);
        Assert.Equal([subjects[1], subjects[3], subjects[0], subjects[1], subjects[0]], seen);
        menu.DisplayOptionMenu(UIOptionMenu.DisplayMode.DuringRace);
        Assert.Equal([true, true, false, false], menu._panels.Select(static panel => panel._tab!.SceneObject.ActiveSelf));
    }

    [Fact]
    public void HeaderButtonsAreDisabledUntilAllPreventersAreRemoved()
    {
        Button buy = MakeIn<Button>();
        Button settings = MakeIn<Button>();
        UIHeaderMenu header = new SceneObject("header", typeof(UiRect), typeof(CanvasGroup)).AddComponent<UIHeaderMenu>();
        header._buttonPlusGold = buy;
        header._buttonParameters = settings;
        header.AddButtonPreventer(this);
        header.AddButtonPreventer(this);
        header.AddButtonPreventer(header);
        Assert.False(buy.Interactable || settings.Interactable || header.CanUse());
        // Nothing is loaded while the header is blocked.
        header.OnParametersButtonPressed();
        header.RemoveButtonPreventer(this);
        Assert.False(buy.Interactable);
        header.RemoveButtonPreventer(header);
        Assert.True(buy.Interactable && settings.Interactable && header.CanUse());
        List<string> closed = [];
        header.RegisterCurrentMenuUnloadDelegate(() => closed.Add("first"));
        header.UnloadCurrentMenu();
        header.UnloadCurrentMenu();
        Assert.Equal(["first"], closed);
        Assert.Throws<PurchaseKivoReworkException>(header.OnAddTicketsButtonPressed);
        Assert.Null(header.GetTextCounterForConsumable(Consumable.KivoTicket));
        header._playerGold = MakeIn<TextCounter>();
        Assert.Same(header._playerGold, header.GetTextCounterForConsumable(Consumable.KivoTicket));
    }

    private static T Make<T>()
        where T : BaseUIHandler, new() => new SceneObject(typeof(T).Name, typeof(UiRect), typeof(CanvasGroup)).AddComponent<T>();

    private static T MakeIn<T>()
        where T : Component, new() => new SceneObject(typeof(T).Name, typeof(UiRect), typeof(Label)).AddComponent<T>();

    private sealed class Subject : OptionPanel;
}
