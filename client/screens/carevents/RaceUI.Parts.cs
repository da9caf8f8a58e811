namespace Zorvik.UI;

// The parts of a race's tile.
public sealed partial class RaceUI
{
    [Storable]
    public sealed class Texts
    {
        [Authored]
        internal Label _raceName = null!;

        [Authored]
        internal Label _raceType = null!;

        [Authored]
        internal Label _requiredIPValue = null!;

        [Authored]
        internal Label _suggestedIPValue = null!;

        [Authored]
        internal Label _suggestedIPLabel = null!;

        // Texts for one lap and for several laps. The second contains the placeholder "%%lapNumber%%".
        [Authored]
        internal LocalizedRichText _lapCountLocSingular = null!;

        [Authored]
        internal LocalizedRichText _lapCountLocPlural = null!;

        public Label RaceName => _raceName;
        public Label RaceType => _raceType;

        /// <summary>The minimum performance index (IP) that the race requires.</summary>
        public Label RequiredIPValue => _requiredIPValue;
        public Label SuggestedIPValue => _suggestedIPValue;
        public Label SuggestedIPLabel => _suggestedIPLabel;
        public LocalizedRichText LapCountLocSingular => _lapCountLocSingular;
        public LocalizedRichText LapCountLocPlural => _lapCountLocPlural;
    }

    [Storable]
    public sealed class Images
    {
        [Authored]
        internal Image _racePicture = null!;

        [Authored]
        internal Image _suggestedIP = null!;

        [Authored]
        internal Image _raceType = null!;

        public Image RacePicture => _racePicture;

        /// <summary>Background of the suggested performance index.</summary>
        public Image SuggestedIP => _suggestedIP;
        public Image RaceType => _raceType;
    }

    [Storable]
    public sealed class Colors
    {
        // Nothing reads the colours of the frame. They are only stored.
        [Authored]
        internal Color _finishedFrameColor = Color.Black;

        [Authored]
        internal Color _unfinishedFrameColor = Color.White;

        [Authored]
        internal Color _finishedTextColor = new(0.5f, 0.5f, 0.5f);

        [Authored]
        internal Color _unfinishedTextColor = Color.White;

        public Color FinishedFrameColor => _finishedFrameColor;
        public Color UnfinishedFrameColor => _unfinishedFrameColor;
        public Color FinishedTextColor => _finishedTextColor;
        public Color UnfinishedTextColor => _unfinishedTextColor;
    }

    [Storable]
    public sealed class RaceModeIcons
    {
        [Authored(isOptional: false)]
        internal Sprite? _timeAttack;

        [Authored(isOptional: false)]
        internal Sprite? _derby;

        public Sprite? TimeAttack => _timeAttack;
        public Sprite? Derby => _derby;
    }
}
