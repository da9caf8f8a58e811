namespace MessageBoard;

public sealed partial class ConfirmDialogManager
{
    /// <summary>A dialog in the queue, with the options for its message board.</summary>
    public sealed class MessageBoardDialogContainer
    {
        internal MessageBoardDialogContainer(ConfirmDialogData data) => Data = data;

        public MessageBoardDialog Dialog => Data.Dialog;
        public bool RemoveCloseButton { get; internal init; }
        public bool RemoveDefaultButton { get; internal init; }
        public bool ShouldCloseMessageBoardAfterClick { get; internal init; } = true;

        internal ConfirmDialogData Data { get; }

        /// <summary>The texts of the dialog if they aren't localised; otherwise null.</summary>
        internal UnlocalizedDialogContainer? Plain { get; init; }
    }

    /// <summary>A dialog whose texts aren't localised. Buttons without a text aren't shown.</summary>
    public sealed class UnlocalizedDialogContainer
    {
        public BodyIcon BodyIcon { get; set; }
        public string BodyMessage { get; set; } = "";
        public string BodyTitle { get; set; } = "";
        public string LeftText { get; set; } = "";
        public DialogButtonResult LeftResult { get; set; } = DialogButtonResult.Other;
        public ButtonBackground LeftBackground { get; set; } = ButtonBackground.None_Cancel;
        public string MiddleText { get; set; } = "";
        public DialogButtonResult MiddleResult { get; set; } = DialogButtonResult.Cancel;
        public ButtonBackground MiddleBackground { get; set; } = ButtonBackground.None_Cancel;
        public string RightText { get; set; } = "";
        public DialogButtonResult RightResult { get; set; } = DialogButtonResult.Confirm;
        public ButtonBackground RightBackground { get; set; } = ButtonBackground.None_Confirm;
        public Action<MessageBoardButton>? Callback { get; set; }

        /// <summary>The dialog's buttons, from right to left.</summary>
        internal IEnumerable<(string Text, DialogButtonResult Result, ButtonBackground Background)> Buttons =>
            new[]
            {
                (RightText, RightResult, RightBackground),
                (MiddleText, MiddleResult, MiddleBackground),
                (LeftText, LeftResult, LeftBackground),
            }.Where(static side => side.Item1.Length > 0);
    }
}
