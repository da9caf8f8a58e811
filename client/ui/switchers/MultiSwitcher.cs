/// <summary>Something on a screen that has several looks.</summary>
public abstract class MultiSwitcher : Component
{
    [Authored] internal int _currentIndex;

    public int CurrentIndex => _currentIndex;

    public virtual void Switch(int index) => _currentIndex = index;
}
