/*
 * Animates the large card: two routines raise the copy count and the progress bar, and the clips
 * of the stat lines run one after the other. AnimatePartCountUp stores the target and starts both
 * routines, which rely on the counts that Init has set. For the clips, a caller uses
 * AnimateNextStat, OnFrame raises StatAnimEndedEvent when the clip at the current index isn't
 * playing, and the next call moves the index on until it returns false. Begin resets this state at
 * the start of both Init methods.
 */
using System.Collections;
using System.Globalization;

namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

// Animations: counting up the player's copies of the part, and raising its stats one after the other.
public sealed partial class PartFrontDisplayer
{
    /// <summary>Whether the count and the progress bar repeat their animation, each time after <see cref="_delayDuration"/> seconds.</summary>
    [Authored]
    internal bool _animProgressLoop;

    [Authored]
    internal float _delayDuration = 1f;

    [Authored]
    internal float _progressAnimDuration = 0.5f;

    [Authored]
    internal Color _progressColor = Color.White;

    [Authored]
    internal Color _lastLevelColor = Color.Red;

    [Authored]
    internal string _animUpgradeName = "Part_Upgrade_StatisticsEvolve";

    [Authored]
    internal string _animPiName = "Part_Upgrade_PiEvolve";

    /// <summary>
    /// Target of the count and bar animations. _displayedPartCount keeps the old number until
    /// CountUp ends.
    /// </summary>
    private int _partCount;
    /// <summary>
    /// Index into _animStats, or -1 before the first clip. From _animStats.Length on, PlayingClips
    /// returns _animPi instead.
    /// </summary>
    private int _currentAnimStatIndex = -1;
    private bool _hasPlayedPiAnim;
    private bool _isPlayingStats;
    private bool _isPlayingLvlUp;
    private bool _skipPiAnim;
    private Routine? _countRoutine;
    private Routine? _fillRoutine;
    private Listeners<Action> _statAnimEndedEvent;

    /// <summary>
    /// Raised in every frame in which the sequence runs but the current clip isn't playing. A
    /// listener that doesn't call AnimateNextStat is therefore called again in the next frame.
    /// </summary>
    public event Action StatAnimEndedEvent
    {
        add => _statAnimEndedEvent.Add(value);
        remove => _statAnimEndedEvent.Remove(value);
    }

    /// <summary>
    /// A negative requirement stands for the last level: the count is then written as "(7)",
    /// without a target, and the bar is full. Zero doesn't count as the last level.
    /// </summary>
    private bool HasLastLevel => _requiredPartCount < 0;
    private ClipPlayer? PlayingClips =>
        _currentAnimStatIndex < _animStats.Length ? _animStats.ElementAtOrDefault(_currentAnimStatIndex) : _animPi;

    /// <summary>
    /// Rewrites the text and the bar even when it hides them, so _requiredPartCount and
    /// _displayedPartCount must be set before.
    /// </summary>
    public void ShowProgress(bool show)
    {
        if (_progressContainer != null)
            _progressContainer.SceneObject.SetActive(show);
        WriteCount(_displayedPartCount);
    }

    public void OverridePartNumber(int partCount, bool forceShowNumber)
    {
        _displayedPartCount = partCount;
        WriteCount(partCount);
        if (forceShowNumber)
            ShowProgress(true);
    }

    /// <summary>
    /// Does nothing at the last level, where there is no number to count towards. A running routine
    /// is stopped first, so that two of them don't write to the same label.
    /// </summary>
    public void AnimatePartCountUp(int nbPartCount, bool loop)
    {
        if (HasLastLevel)
            return;
        _partCount = nbPartCount;
        _animProgressLoop = loop;
        if (_partCountText != null)
        {
            StopRoutine(_countRoutine);
            _countRoutine = StartRoutine(CountUp(_partCountText));
        }
        AnimateBarProgress();
    }

    /// <summary>
    /// Fills the bar from its present state up to _partCount, which only AnimatePartCountUp sets.
    /// </summary>
    public void AnimateBarProgress()
    {
        if (_progressBar == null)
            return;
        StopRoutine(_fillRoutine);
        _fillRoutine = StartRoutine(FillUp(_progressBar));
    }

    /// <summary>Called when the clip for a new level starts. The displayed number of copies then falls with the progress bar.</summary>
    public void PlayLvlUpCallback() => _isPlayingLvlUp = true;

    /// <summary>Ends the current animation and starts the next. Returns false if there is none.</summary>
    public bool AnimateNextStat()
    {
        // A clip that is cut short jumps to its end, so its line doesn't stay in a half-animated
        // state.
        if (_currentAnimStatIndex >= 0 && _currentAnimStatIndex < _animStats.Length && _animStats[_currentAnimStatIndex].IsPlaying)
            _animStats[_currentAnimStatIndex].JumpToEnd();
        _isPlayingLvlUp = false;
        _currentAnimStatIndex++;
        // A card can have more clips than the part has stats. With 2 stats and 4 clips, only clips
        // 0 and 1 are played here.
        if (_currentAnimStatIndex < Math.Min(_statNumber, _animStats.Length))
        {
            _animStats[_currentAnimStatIndex].Play(_animUpgradeName);
            _isPlayingStats = true;
            return true;
        }
        // The sequence ends for legendary parts, for cards without a PI clip, and once the PI clip
        // has been played and has stopped.
        if (_skipPiAnim || _animPi == null || (_hasPlayedPiAnim && !_animPi.IsPlaying))
        {
            _currentAnimStatIndex = 0;
            _isPlayingStats = false;
            return false;
        }
        AnimatePi();
        _isPlayingStats = true;
        return true;
    }

    public void AnimatePi()
    {
        _hasPlayedPiAnim = true;
        if (_animPi != null)
            _animPi.Play(_animPiName);
    }

    protected override void OnFrame()
    {
        if (_isPlayingLvlUp && _progressBar != null && _partCountText != null)
        {
            // The cast drops the fraction: a fill of 0.55 with 10 required copies gives 5. The
            // updates stop when the number reaches 0.
            int left = (int)(_progressBar.FillAmount * _requiredPartCount);
            _partCountText.Text = $"{left}/{_requiredPartCount}";
            _isPlayingLvlUp = left > 0;
        }
        if (_isPlayingStats && PlayingClips is not { IsPlaying: true })
            _statAnimEndedEvent.Alive?.Invoke();
    }

    protected override void OnDisable()
    {
        _isPlayingStats = false;
        _isPlayingLvlUp = false;
        _countRoutine = null;
        _fillRoutine = null;
    }

    /// <summary>
    /// Must run before the stats are written, because HighlightUpgrade reads _isUpgradePreview. The
    /// clips jump to their end so that a card that is used again doesn't start in the middle of an
    /// old animation.
    /// </summary>
    private void Begin(bool isPreview, bool isLegendary)
    {
        _hasPlayedPiAnim = false;
        _isPlayingStats = false;
        _isPlayingLvlUp = false;
        _currentAnimStatIndex = -1;
        _isUpgradePreview = isPreview;
        _skipPiAnim = isLegendary;
        StopRoutine(_countRoutine);
        StopRoutine(_fillRoutine);
        foreach (ClipPlayer line in _animStats)
            line.JumpToEnd();
        if (_animPi != null)
            _animPi.JumpToEnd();
    }

    private void WriteCount(int count)
    {
        if (_partCountText != null)
            _partCountText.Text = HasLastLevel ? $"({count})" : $"{count}/{_requiredPartCount}";
        if (_progressBar == null)
            return;
        // With 3 of 10 copies the fill is 0.3. Max prevents a division by zero if no copies are
        // required.
        _progressBar.FillAmount = HasLastLevel ? 1f : count / (float)Math.Max(1, _requiredPartCount);
        _progressBar.Color = HasLastLevel ? _lastLevelColor : _progressColor;
    }

    /// <summary>Counts the displayed number of copies up to the new number, and enlarges the text meanwhile.</summary>
    private IEnumerator CountUp(Label text)
    {
        // The start values are read once, so each repetition begins again from the old number and
        // size. From 3 to 7 copies, the text shows 5 at 1.5 times its size halfway through.
        int from = _displayedPartCount;
        float size = text.FontSize;
        string behind = _requiredPartCount > 0 ? $"/{_requiredPartCount}" : "";
        do
        {
            float time = 0f;
            while (time < _progressAnimDuration)
            {
                time += Clock.FrameTime;
                float way = Maths.Clamp01(time / _progressAnimDuration);
                Write(text, Maths.Lerp(size, 2f * size, way), (int)MathF.Round(Maths.Lerp(from, _partCount, way)), behind);
                yield return null;
            }
            float due = Clock.GameTime + _delayDuration;
            while (_animProgressLoop && Clock.GameTime < due)
                yield return null;
        } while (_animProgressLoop);
        // Reached only when the animation no longer repeats. Until then _displayedPartCount keeps
        // the old number. The text without a size tag returns the label to its normal size.
        _displayedPartCount = _partCount;
        text.Text = $"{_partCount}/{_requiredPartCount}";

        // Avoids allocations, because the shop repeats this animation while it is open.
        static void Write(Label text, float size, int count, string behind)
        {
            var letters = new Letters(stackalloc char[64]);
            letters.Add("<size=");
            // The invariant culture writes a decimal point, as in 31.50, whatever the culture of
            // the device is.
            letters.Add(size, "0.00", CultureInfo.InvariantCulture);
            letters.Add(">");
            letters.Add(count);
            letters.Add("</size>");
            letters.Add(behind);
            text.SetText(letters.Text);
        }
    }

    private IEnumerator FillUp(Image bar)
    {
        // Both ends are fixed before the loop, so each repetition fills the bar over the same
        // distance.
        float from = bar.FillAmount;
        float to = _partCount / (float)Math.Max(1, _requiredPartCount);
        do
        {
            float time = 0f;
            while (time < _progressAnimDuration)
            {
                time += Clock.FrameTime;
                bar.FillAmount = Maths.Lerp(from, to, Maths.Clamp01(time / _progressAnimDuration));
                yield return null;
            }
            float due = Clock.GameTime + _delayDuration;
            while (_animProgressLoop && Clock.GameTime < due)
                yield return null;
        } while (_animProgressLoop);
    }
}
