using MessageBoard;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;
using static GameManager;
using static MessageBoard.ConfirmDialogManager;

namespace Zorvik.Tests.Game;

/// <summary>The back key doesn't leave a page while something covers the page.</summary>
public sealed class CoveredPageTests : ShippedGameTest
{
    [Fact]
    public void BackKeyDoesNotLeaveAPageBehindADialogOrWaitingSign()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        OneDevice keys = new("keys");
        var page = new Page();
        BackButton.Instance.RegisterUser(page);
        OneDevice.Tap(Key.DownArrow);
        StepFrames(60);
        Assert.False(IsLeft());

        AsyncOperationWaiting wait = AsyncOperationWaitingManager.Instance.CreateNewWaiter(
            IconPosition.Center,
            useAlpha: true,
            isModal: true,
            null
        );
        StepFrames(5);
        keys.GoBack();
        Assert.False(IsLeft());
        AsyncOperationWaitingManager.Instance.RemoveWaiter(wait);

        ConfirmDialogManager.Instance.ShowUnlocalizedDialog(
            new UnlocalizedDialogContainer { BodyMessage = "So it is.", RightText = "Yes" },
            removeCloseButton: true,
            removeDefaultButton: true,
            shouldCloseMessageBoardAfterClick: true
        );
        Await(() => Scenes.FindComponent<UIMessageBoard>() is { IsInteractable: true }, "the board");
        StepFrames(60);
        keys.GoBack();
        Assert.False(IsLeft());
        Assert.True(ConfirmDialogManager.Instance.HaveCurrentMessage);
        keys.Press();
        Assert.False(ConfirmDialogManager.Instance.HaveCurrentMessage);
        keys.GoBack();
        Assert.True(IsLeft());

        // While a waiting indicator covers the screen, the back key doesn't press the screen's back button either.
        int presses = 0;
        Button way = new SceneObject("Way", typeof(UiRect), typeof(Button)).GetComponent<Button>()!;
        way.Clicked.AddListener(() => presses++);
        way.SceneObject.AddComponent<BackButtonInput>()._backButton = way;
        wait = AsyncOperationWaitingManager.Instance.CreateNewWaiter(IconPosition.Center, useAlpha: true, isModal: true, null);
        keys.GoBack();
        Assert.Equal(0, presses);
        AsyncOperationWaitingManager.Instance.RemoveWaiter(wait);
        keys.GoBack();
        Assert.Equal(1, presses);

        bool IsLeft() => page.IsLeft;
    }

    private sealed class Page : IBackButtonUser
    {
        public bool IsLeft { get; private set; }

        public void OnBackButtonClicked() => IsLeft = true;
    }
}
