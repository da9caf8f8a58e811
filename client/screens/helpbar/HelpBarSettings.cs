using Zorvik.Inputs;
using Zorvik.Localization;

/// <summary>Defines which hints the help bar shows on which screens, and their texts.</summary>
public sealed partial class HelpBarSettings : DataAsset
{
    public enum HelpBarPos
    {
        BottomRight = 0,
        BottomLeft = 1,
    }

    [Authored]
    internal float _iconsSwitchPerSecond = 2f; // Stored; nothing reads it.

    /// <summary>The help bars. If several have the same type, the first is used.</summary>
    [Authored]
    internal List<HelpBarDesc> _helpbars = [];

    [Authored]
    internal List<HelpBarElement> _elements = [];

    [Authored]
    internal bool _showOptions; // Stored; nothing reads it.

    public float IconsSwitchPerSecond => _iconsSwitchPerSecond;

    public HelpBarDesc? GetDescription(HelpBarType type) => _helpbars.Find(description => description.Type == type);

    public HelpBarElement? GetElement(HelpBarElementType type) => _elements.Find(element => element.Type == type);

    [Storable]
    public sealed class HelpBarDesc
    {
        [Authored]
        internal HelpBarType _type;

        [Authored]
        internal HelpBarPos _pos;

        [Authored]
        internal bool _animated;

        [Authored]
        internal bool _showBackground = true;

        /// <summary>In reading order.</summary>
        [Authored]
        internal List<HelpBarPart> _parts = [];

        public HelpBarType Type => _type;
        public HelpBarPos Pos => _pos;
        public bool Animated => _animated;
        public bool ShowBackground => _showBackground;
        public List<HelpBarPart> Parts => _parts;
    }

    /// <summary>A hint with the conditions under which it is shown.</summary>
    [Storable]
    public sealed class HelpBarPart
    {
        [Authored]
        internal HelpBarElementType _type;

        // Stored; nothing reads _notInTuto or _notInCyclicMenuNavigation.
        [Authored]
        internal bool _onlyTuto;

        [Authored]
        internal bool _notInTuto;

        [Authored]
        internal bool _onlyMfi;

        [Authored]
        internal bool _onlyRemote;

        [Authored]
        internal bool _onlyCyclicMenuNavigation;

        [Authored]
        internal bool _notInCyclicMenuNavigation;

        public HelpBarElementType Type => _type;
        public bool OnlyTuto => _onlyTuto;
        public bool NotInTuto => _notInTuto;
        public bool OnlyMfi => _onlyMfi;
        public bool OnlyRemote => _onlyRemote;
        public bool OnlyCyclicMenuNavigation => _onlyCyclicMenuNavigation;
        public bool NotInCyclicMenuNavigation => _notInCyclicMenuNavigation;
    }

    [Storable]
    public sealed class HelpBarElement
    {
        [Authored]
        internal HelpBarElementType _type;

        [Authored]
        internal LocalizedString _localizedText = new();

        /// <summary>The action of the button in the hint.</summary>
        [Authored]
        internal InputActionType _action;

        public HelpBarElementType Type => _type;
        public InputActionType Action => _action;

        public string GetText() => _localizedText.Text;
    }
}
