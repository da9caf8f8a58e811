using System.Text;

/// <summary>Describes how one kind of popup interacts with the others. The game doesn't use this class.</summary>
[Storable]
public sealed class GamePriorityInfos
{
    [Authored]
    internal GamePriority _priority;

    [Authored]
    internal GamePriorityContext _context;

    [Authored]
    internal bool _forceCanBeQueue;

    [Authored]
    internal bool _canBeQueue;

    [Authored]
    internal bool _canBeFolowed;

    [Authored]
    internal bool _majorPriority;

    [Authored]
    internal bool _alwaylaunchSameTime;

    [Authored]
    internal List<GamePriority> _sameTimeList = [];

    [Authored]
    internal List<GamePriority> _sameTimeExceptionList = [];

    public GamePriorityInfos() { }

    public GamePriorityInfos(GamePriority priority, GamePriorityContext context) => (_priority, _context) = (priority, context);

    public GamePriority Priority => _priority;
    public GamePriorityContext Context => _context;
    public bool ForceCanBeQueue => _forceCanBeQueue;
    public bool CanBeQueue => _canBeQueue;
    public bool CanBeFollowed => _canBeFolowed;
    public bool MajorPriority => _majorPriority;

    public bool CanLaunchAtSameTime(GamePriority priority) =>
        _alwaylaunchSameTime ? !_sameTimeExceptionList.Contains(priority) : _sameTimeList.Contains(priority);

    public override string ToString()
    {
        var text = new StringBuilder($"{_context} : {_priority}");
        if (_majorPriority)
            text.Append(" [MAJOR]");
        if (_canBeQueue)
            text.Append(_forceCanBeQueue ? " [FQ]" : " [Q]");
        if (_canBeFolowed)
            text.Append(" [F]");
        if (_alwaylaunchSameTime)
            text.Append(_sameTimeExceptionList.Count == 0 ? "[AS]" : $" [AS E:{_sameTimeExceptionList.Count}]");
        else if (_sameTimeList.Count > 0)
            text.Append($" [S{_sameTimeList.Count}]");
        return text.ToString();
    }
}

/// <summary>The list of all kinds of popups.</summary>
public sealed class GamePriorityParameters : DataAsset
{
    [Authored]
    internal List<GamePriorityInfos> _priorities = [];

    public List<GamePriorityInfos> Priorities
    {
        get => _priorities;
        set => _priorities = value;
    }
}
