namespace Engine;

public static partial class Physics
{
    // The report of an ended contact is kept for at least this many steps, because the same pair often touches again.
    private const int StepsToKeep = 600;

    /// <summary>Number of reports to create per body in advance, to avoid allocations during the race. About enough for a car in a crowd.</summary>
    private const int ReportsPerListener = 8;

    private static readonly Dictionary<(int Listener, int Other), ContactReport> _reports = [];
    private static readonly Stack<ContactReport> _freeReports = new();
    private static readonly List<ContactReport> _pendingReports = [];
    private static int _step;

    /// <summary>Adds a contact point to the reports of both bodies, if they have listeners. The normal leads from a to b.</summary>
    private static void ReportContact(Collider a, Collider b, Vector3 position, Vector3 normal, float distance)
    {
        if (a.Body is { HasContactListeners: true })
            AddContact(a.Body, a, b, position, -normal, distance);
        if (b.Body is { HasContactListeners: true })
            AddContact(b.Body, b, a, position, normal, distance);
    }

    private static void AddContact(RigidBody listener, Collider own, Collider other, Vector3 position, Vector3 normal, float distance)
    {
        (int, int) pair = (listener.InstanceId, other.Body is null ? other.InstanceId : other.Body.InstanceId);
        if (!_reports.TryGetValue(pair, out ContactReport? report))
        {
            if (!_freeReports.TryPop(out report))
                report = new ContactReport();
            report.Listener = listener;
            _reports[pair] = report;
        }
        if (report.Step != _step)
        {
            report.Begin(other, _step);
            _pendingReports.Add(report);
        }
        report.Add(new ContactPoint(position, normal, distance, own, other));
    }

    internal static void ProvideReports()
    {
        int capacity = _bodies.Count * ReportsPerListener;
        _reports.EnsureCapacity(capacity);
        for (int i = _reports.Count + _freeReports.Count; i < capacity; i++)
            _freeReports.Push(new ContactReport());
    }

    private static void NotifyListeners()
    {
        for (int i = 0; i < _pendingReports.Count; i++)
        {
            ContactReport report = _pendingReports[i];
            if (report.Listener == null || report.Collider == null)
                continue;
            Action<Component, ContactReport> hook = report.IsStart ? Component.ContactStart : Component.ContactStay;
            List<Component> components = report.Listener.SceneObject.Components;
            for (int c = 0; c < components.Count; c++)
            {
                Component component = components[c];
                if (!component.IsActiveAndEnabled || !component.Class.HasContacts)
                    continue;
                try
                {
                    hook(component, report);
                }
                catch (Exception error)
                {
                    Log.Exception(error, component);
                }
            }
        }
        _pendingReports.Clear();
        if (_step % StepsToKeep != 0)
            return;
        foreach (((int, int) pair, ContactReport report) in _reports)
        {
            if (report.Step >= _step - StepsToKeep)
                continue;
            _reports.Remove(pair);
            report.Clear();
            _freeReports.Push(report);
        }
    }
}
