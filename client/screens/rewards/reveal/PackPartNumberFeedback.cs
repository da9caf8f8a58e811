/*
 * Keeps a pair of labels in step with a total and a current number that stays between 0 and that
 * total. The owner opens the counter, sets Total and only then Current, because Current is limited
 * by the total known at that moment.
 */
using System.Globalization;

namespace Zorvik.Kivo.UI;

/// <summary>A counter such as 2 / 5, for the cards that are left in a pack or for those that have been turned.</summary>
[Storable]
public sealed class PackPartNumberFeedback
{
    [Authored]
    internal SceneObject _container = null!;

    [Authored]
    internal Label _totalLabel = null!;

    [Authored]
    internal Label _currentLabel = null!;

    /// <summary>Played whenever the number changes.</summary>
    [Authored]
    internal ClipPlayer? _currentAnimation;

    [Authored]
    internal EngineEvent _OnOpen = new();

    [Authored]
    internal EngineEvent _OnClose = new();

    private int _total;
    private int _current;

    public int Total
    {
        get => _total;
        set
        {
            // Changing the total doesn't limit the current number again; that happens the next
            // time Current is set.
            _total = value;
            _totalLabel.Text = value.ToString(CultureInfo.InvariantCulture);
        }
    }

    public int Current
    {
        get => _current;
        set
        {
            // With a total of 5, 7 becomes 5 and -1 becomes 0.
            _current = Math.Clamp(value, 0, _total);
            _currentLabel.Text = _current.ToString(CultureInfo.InvariantCulture);
            if (_currentAnimation == null)
                return;
            _currentAnimation.Stop();
            _currentAnimation.Play();
        }
    }

    public void Open()
    {
        _container.SetActive(true);
        _OnOpen.Invoke();
    }

    public void Close()
    {
        _container.SetActive(false);
        _OnClose.Invoke();
    }
}
