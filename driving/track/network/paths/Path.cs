/*
 * Keeps a walk over arcs in two lists, where one index gives both an arc and whether the walk
 * follows it from target to source. Adding, clearing and reversing change both lists together, and
 * the node getters combine them to tell where an arc is entered and left. Append checks any
 * overlap before it adds the remaining arcs.
 */
namespace Zorvik.TrackNetwork;

/// <summary>Consecutive arcs, each with its direction.</summary>
public sealed class Path<TNode, TArc>
    where TNode : Node<TNode, TArc>, new()
    where TArc : Arc<TNode, TArc>
{
    private readonly List<TArc> _arcs = [];
    private readonly List<bool> _reversedArcs = [];

    /// <summary>
    /// This is the list itself, so arcs added directly to it would have no direction flag.
    /// </summary>
    public List<TArc> Arcs => _arcs;
    public TNode? StartNode => _arcs.Count == 0 ? null : GetArcSourceNode(0);
    public TNode? EndNode => _arcs.Count == 0 ? null : GetArcTargetNode(_arcs.Count - 1);

    public bool IsReversed(int arcIndex) => _reversedArcs[arcIndex];

    /// <summary>Returns the node where the path enters an arc.</summary>
    public TNode GetArcSourceNode(int index) => _reversedArcs[index] ? _arcs[index].TargetNode : _arcs[index].SourceNode;

    /// <summary>Returns the node where the path leaves an arc.</summary>
    public TNode GetArcTargetNode(int index) => _reversedArcs[index] ? _arcs[index].SourceNode : _arcs[index].TargetNode;

    public void AddArcAtBegin(TArc arc, bool reversed)
    {
        _arcs.Insert(0, arc);
        _reversedArcs.Insert(0, reversed);
    }

    public void AddArcAtEnd(TArc arc, bool reversed)
    {
        _arcs.Add(arc);
        _reversedArcs.Add(reversed);
    }

    /// <summary>Appends another path, which may overlap the end of this path. Returns false if the paths aren't connected.</summary>
    public bool Append(Path<TNode, TArc> pathToAppend)
    {
        List<TArc> others = pathToAppend._arcs;
        if (others.Count == 0)
            return true;
        int common = 0;
        if (_arcs.Count > 0 && !ReferenceEquals(EndNode, pathToAppend.StartNode))
        {
            int start = _arcs.IndexOf(others[0]);
            if (start < 0)
                return false;
            // The overlap must match in arc and direction up to the end of the shorter side.
            // Appending B, C, D to A, B, C gives start 1 and common 2, so only D is added. A
            // mismatch returns before anything has changed.
            for (; common < others.Count && start + common < _arcs.Count; common++)
            {
                bool isSame =
                    ReferenceEquals(_arcs[start + common], others[common])
                    && _reversedArcs[start + common] == pathToAppend._reversedArcs[common];
                if (!isSame)
                    return false;
            }
        }
        // The count is taken once because a closed loop appended to itself grows the list being
        // read.
        for (int i = common, count = others.Count; i < count; i++)
            AddArcAtEnd(others[i], pathToAppend._reversedArcs[i]);
        return true;
    }

    public void Clear()
    {
        _arcs.Clear();
        _reversedArcs.Clear();
    }

    public void Reverse()
    {
        _arcs.Reverse();
        _reversedArcs.Reverse();
        for (int i = 0; i < _reversedArcs.Count; i++)
            _reversedArcs[i] = !_reversedArcs[i];
    }
}
