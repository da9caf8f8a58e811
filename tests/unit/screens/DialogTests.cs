using MessageBoard;
using Zorvik.Assets;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Startup;
using Zorvik.Tests.Localization;
using Zorvik.UI;
using static MessageBoard.ConfirmDialogManager;

namespace Zorvik.Tests.Ui;

public sealed class DialogTests : EngineTest
{
    private readonly List<string> _results = [];
    private readonly ConfirmDialogManager _dialogs;

    public DialogTests()
    {
        string folder = Path.Combine(AppContext.BaseDirectory, "dialogs");
        AssetsBuilder.Build(folder, [typeof(CoreSettings), typeof(Dialogs)]);
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder, ContentFolder = folder });
        StaticConstructorAttribute.Initialize();
        TestTexts.Load(("RETURN_TITLE_SCREEN", "It costs %%price%%"), ("SOCIAL_CONNECTIONERROR", "No %%price%%"));
        new SceneObject("events").AddComponent<EventSystem>();
        var holder = new SceneObject("dialogs", typeof(UiRect));
        holder.SetActive(false);
        _dialogs = holder.AddComponent<ConfirmDialogManager>();
        _dialogs._dialogDatabase = Dialogs.MakeDatabase();
        holder.SetActive(true);
    }

    [Fact]
    public void QueuedDialogsKeepTheirOwnTextsAndCallbacks()
    {
        EnqueueDialog("first", "RETURN_TITLE_SCREEN", "5");
        EnqueueDialog("second", "RETURN_TITLE_SCREEN", "90");
        UIMessageBoard board = AwaitBoard();
        Assert.Equal("It costs 5", Body(board));
        Press(board, 1);
        Assert.Equal(["first Confirm"], _results);
        Assert.Equal("It costs 90", Body(board));
        board.OnButtonClosePressed();
        // The board fades out. A further click changes nothing.
        Press(board, 1);
        Assert.Equal(["first Confirm", "second Cancel"], _results);
        Assert.False(MenuContext.MenuContextManager.HasModalMenuContextSet);
    }

    [Fact]
    public void DialogClosesEvenIfItsCallbackThrows()
    {
        _dialogs.QueueDialog(
            "RETURN_TITLE_SCREEN",
            static _ => throw new InvalidOperationException("no race"),
            removeCloseButton: false,
            removeDefaultButton: false,
            shouldCloseMessageBoardAfterClick: true
        );
        UIMessageBoard board = AwaitBoard();
        Press(board, 1);
        ExpectError("no race");
        Assert.False(_dialogs.HaveCurrentMessage);
    }

    [Fact]
    public void UnlocalizedDialogDoesntAffectTheNextDialog()
    {
        _dialogs.ShowUnlocalizedDialog(
            new UnlocalizedDialogContainer
            {
                BodyMessage = "Code 7",
                RightText = "Fine",
                LeftText = "Why?",
                Callback = RecordAnswer("plain"),
            },
            removeCloseButton: true,
            removeDefaultButton: true,
            shouldCloseMessageBoardAfterClick: true
        );
        EnqueueDialog("next", "SOCIAL_CONNECTIONERROR", "luck");
        UIMessageBoard board = AwaitBoard();
        Assert.Equal("Code 7", Body(board));
        Assert.Equal("Fine", board.DialogButtons[0].LocalizedText!.GetLabel()!.Text);
        Assert.Equal("Why?", board.DialogButtons[1].LocalizedText!.GetLabel()!.Text);
        Assert.False(board.DialogButtons[2].SceneObject.ActiveSelf);
        // There is no close button, and going back chooses no answer.
        board.OnCancel(null);
        Assert.Empty(_results);
        Press(board, 1);
        Assert.Equal(["plain Other"], _results);
        Assert.Equal("No luck", Body(board));
    }

    [Fact]
    public void DeniedAndUnknownDialogsAreNotQueued()
    {
        var denied = new List<string>();
        _dialogs.DeniedDialogEvent += denied.Add;
        _dialogs.AddException("RETURN_TITLE_SCREEN");
        Assert.Null(_dialogs.QueueDialog("RETURN_TITLE_SCREEN", null, false, false, true));
        Assert.Null(_dialogs.QueueDialog("NOBODY", null, false, false, true));
        Assert.Null(_dialogs.UpdateTopDialog("SOCIAL_CONNECTIONERROR", null, false, false, true, allowNewDialogQueuing: false));
        Assert.Equal(["RETURN_TITLE_SCREEN"], denied);
        Assert.False(_dialogs.HaveCurrentMessage);
    }

    [Fact]
    public void ModalWindowsAreShownOneAfterAnother()
    {
        ModalWindowQueue queue = ModalWindowQueue.Instance;
        var windows = new Window[4];
        for (int i = 0; i < windows.Length; i++)
            windows[i] = new SceneObject($"{i}").AddComponent<Window>();
        windows[1].ClosesAtOnce = true;
        queue.Enqueue(windows[0], 0);
        queue.Enqueue(windows[3], 2);
        queue.Enqueue(windows[1], 0);
        queue.InsertInFront(windows[2]);
        Assert.Same(windows[0], queue.CurrentWindow);
        EngineObject.DestroyNow(windows[0].SceneObject);
        StepFrames(1);
        Assert.Same(windows[2], queue.CurrentWindow);
        queue.Pause();
        windows[2].Hide();
        Assert.Null(queue.CurrentWindow);
        StepFrames(4);
        queue.Unpause();
        Assert.True(windows[1].WasShown);
        Assert.Same(windows[3], queue.CurrentWindow);
        // A window that can't be shown doesn't block the others.
        windows[1].Fails = true;
        queue.Enqueue(windows[1], 0);
        queue.Enqueue(windows[2], 0);
        windows[3].Hide();
        ExpectError("no picture");
        Assert.Same(windows[2], queue.CurrentWindow);
    }

    private void EnqueueDialog(string name, string dialog, string price) =>
        _dialogs
            .QueueDialog(
                dialog,
                RecordAnswer(name),
                removeCloseButton: false,
                removeDefaultButton: false,
                shouldCloseMessageBoardAfterClick: true
            )!
            .AddReplacementString(DialogTextPart.Body, "%%price%%", price);

    private Action<MessageBoardButton> RecordAnswer(string name) => button => _results.Add($"{name} {button.Result}");

    private static string Body(UIMessageBoard board) => board.LocTextBody!.GetLabel()!.Text;

    private static void Press(UIMessageBoard board, int answer) => board.DialogButtons[answer].Button.Clicked.Invoke();

    private UIMessageBoard AwaitBoard()
    {
        Await(() => _dialogs.MessageBoardMenuUIContainer!.ContainedMenu is not null, "a board");
        return _dialogs.MessageBoardMenuUIContainer!.ContainedMenu!;
    }

    private sealed class Window : Component, IModalWindow
    {
        public bool ClosesAtOnce;
        public bool Fails;
        public bool WasShown;

        public event Action<IModalWindow>? WindowClosedEvent;

        public void Enqueue() => ModalWindowQueue.Instance.Enqueue(this, 0);

        public void Show()
        {
            if (Fails)
                throw new InvalidOperationException("no picture");
            WasShown = true;
            if (ClosesAtOnce)
                Hide();
        }

        public void Hide() => WindowClosedEvent?.Invoke(this);
    }
}
