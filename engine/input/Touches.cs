namespace Engine;

public enum TouchPhase
{
    Began = 0,
    Moved = 1,
    Stationary = 2,
    Ended = 3,
    Canceled = 4,
}

public enum TouchKind
{
    Direct = 0,

    /// <summary>The finger touches a surface other than the screen, such as a touchpad.</summary>
    Indirect = 1,
}

/// <summary>The state of a finger in a frame, in pixels from the bottom left.</summary>
public readonly record struct Touch(int FingerId, Vector2 Position, Vector2 Delta, TouchPhase Phase, TouchKind Kind);

/// <summary>
/// The fingers in this frame, oldest first. Each touch is listed for at least two frames, including the frame in which it ends. Both taps of a double
/// tap have the same finger id.
/// </summary>
public static class Touches
{
    private const long MouseSource = -1;

    private sealed class Contact(long source, int fingerId, Vector2 position, TouchKind kind)
    {
        public readonly long Source = source;
        public readonly int FingerId = fingerId;
        public Vector2 Position = position;
        public Vector2 Before = position;
        public TouchPhase Phase = TouchPhase.Began;

        public bool IsOver => Phase is TouchPhase.Ended or TouchPhase.Canceled;
        public Touch Touch => new(FingerId, Position, Position - Before, Phase, kind);
    }

    private static readonly List<Contact> _contacts = [];
    private static List<InputEvent> _postponed = [];
    private static List<InputEvent> _pending = [];

    public static bool IsSupported => true;
    public static int Count => _contacts.Count;

    /// <summary>Whether the screen is being touched, not counting the mouse.</summary>
    public static bool HasFinger
    {
        get
        {
            foreach (Contact contact in _contacts)
                if (contact.Source != MouseSource)
                    return true;
            return false;
        }
    }

    /// <summary>Whether the mouse also acts as a finger while its left button is pressed.</summary>
    public static bool MouseIsFinger { get; set; } = true;

    public static Touch Get(int index) => _contacts[index].Touch;

    internal static void BeginFrame()
    {
        for (int i = _contacts.Count - 1; i >= 0; i--)
        {
            Contact contact = _contacts[i];
            if (contact.IsOver)
                _contacts.RemoveAt(i);
            contact.Phase = TouchPhase.Stationary;
            contact.Before = contact.Position;
        }
        (_pending, _postponed) = (_postponed, _pending);
        foreach (InputEvent what in _pending)
            HandleFinger(what);
        _pending.Clear();
    }

    internal static void Handle(in InputEvent what)
    {
        switch (what.Kind)
        {
            case InputKind.FingerDown or InputKind.FingerMove or InputKind.FingerUp or InputKind.FingerCancel:
                HandleFinger(what);
                break;
            case InputKind.MouseDown when what.Code == Mouse.Left && MouseIsFinger:
                HandleFinger(what with { Kind = InputKind.FingerDown, Source = MouseSource, Code = (int)TouchKind.Direct });
                break;
            case InputKind.MouseMove:
                HandleFinger(what with { Kind = InputKind.FingerMove, Source = MouseSource });
                break;
            case InputKind.MouseUp when what.Code == Mouse.Left:
                HandleFinger(what with { Kind = InputKind.FingerUp, Source = MouseSource });
                break;
            case InputKind.FocusLost:
                for (int i = _contacts.Count - 1; i >= 0; i--)
                    HandleFinger(new InputEvent(InputKind.FingerCancel, Source: _contacts[i].Source));
                break;
        }
    }

    internal static void Reset()
    {
        _contacts.Clear();
        _postponed.Clear();
        MouseIsFinger = true;
    }

    /// <summary>Handles a finger's event. If the event must wait for the next frame, the finger's later events wait too.</summary>
    private static void HandleFinger(in InputEvent what)
    {
        long source = what.Source;
        Contact? contact = null;
        foreach (Contact known in _contacts)
            if (known.Source == source)
                contact = known;

        bool mustWait =
            contact is not null
            && what.Kind switch
            {
                InputKind.FingerDown => contact.IsOver,
                InputKind.FingerMove => false,
                _ => contact.Phase == TouchPhase.Began,
            };
        foreach (InputEvent earlier in _postponed)
            mustWait |= earlier.Source == source;
        if (mustWait)
        {
            _postponed.Add(what);
            return;
        }

        if (what.Kind == InputKind.FingerDown)
        {
            if (contact is null)
                _contacts.Add(new Contact(source, FreeId(), what.Position, (TouchKind)what.Code));
            return;
        }
        if (contact is null || contact.IsOver)
            return;
        if (what.Kind != InputKind.FingerCancel)
            contact.Position = what.Position;
        if (what.Kind == InputKind.FingerUp)
            contact.Phase = TouchPhase.Ended;
        else if (what.Kind == InputKind.FingerCancel)
            contact.Phase = TouchPhase.Canceled;
        else if (contact.Phase == TouchPhase.Began)
            contact.Before = contact.Position;
        else if (contact.Position != contact.Before)
            contact.Phase = TouchPhase.Moved;
    }

    private static int FreeId()
    {
        int id = 0;
        while (_contacts.Exists(contact => contact.FingerId == id))
            id++;
        return id;
    }
}
