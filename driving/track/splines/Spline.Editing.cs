namespace Zorvik.TrackCommon;

// Each vertex stores its transform relative to the previous vertex, so changing a vertex affects the next one, too.
public partial class Spline
{
    /// <summary>Prevents recursion, as levelling a vertex checks the slopes again.</summary>
    private static bool _checkingSlopes;

    // Tracks override these methods. The index belongs to the segment's first vertex.

    /// <summary>Returns whether the next vertex keeps its angles relative to this one.</summary>
    public virtual bool RelativeRotationLocked(int index) => false;

    /// <summary>Returns whether the segment stays level.</summary>
    public virtual bool SlopeLocked(int index) => false;

    public virtual bool CurveVisible(int index) => true;

    public virtual bool VertexVisible(int index) => true;

    /// <summary>Called by tools before a change that can be undone. Does nothing in the running game.</summary>
    public virtual void UndoRecord(string commandName) { }

    public virtual void OnVertexChanged(int index)
    {
        _linearSpline = null;
        if (index == 0 && _closed && VertexCount > 1)
            OnVertexChanged(LastVertexIndex);
    }

    public void OnClosedChanged()
    {
        TryUpdateLastVertex();
        ClosedChanged?.Invoke();
    }

    /// <summary>Adds a vertex at the start.</summary>
    public SplineVertex AddVertex()
    {
        var vertex = new SplineVertex();
        InsertVertex(0, vertex);
        return vertex;
    }

    /// <summary>Inserts a vertex at its stored distance and angles from the previous vertex. The following vertices move along.</summary>
    public void InsertVertex(int index, SplineVertex vertex)
    {
        RestoreVertices();
        _vertices.Insert(index, vertex);
        Renumber(index);
        if (index > 0)
            UpdateVertex(index - 1, computePosition: true);
        UpdateVertices(computePosition: false);
    }

    public void RemoveVertexAt(int index)
    {
        RestoreVertices();
        _vertices.RemoveAt(index);
        Renumber(index);
        if (VertexCount <= 2)
            IsClosed = false;
        UpdateVertices(computePosition: false);
    }

    /// <summary>Recomputes each vertex's transform relative to the previous one.</summary>
    public void RestoreVertices() => UpdateVerticesLocalTransformFrom(0);

    public void UpdateVertices(bool computePosition)
    {
        bool isClosed = _closed;
        IsClosed = false;
        UpdateVerticesFrom(0, computePosition);
        IsClosed = isClosed;
    }

    /// <summary>Recomputes the positions and rotations of all vertices after the given one.</summary>
    public void UpdateVerticesFrom(int blockIndex, bool computePosition)
    {
        if (blockIndex == 0)
            MeasureFirst();
        for (int i = blockIndex; i < LastVertexIndex; i++)
            UpdateVertex(i, computePosition);
        TryUpdateLastVertex();
    }

    /// <summary>Updates the next vertex after a change to this vertex.</summary>
    /// <param name="computePosition">Whether to compute the next vertex's position from its stored distance and angles.</param>
    public void UpdateVertex(int blockIndex, bool computePosition)
    {
        SplineVertex vertex = GetVertex(blockIndex);
        SplineVertex next = GetNextStoredVertex(blockIndex);
        next.Update(vertex.LocalToWorld, computePosition);
        if (computePosition)
            vertex.TangentInLength = -next.TangentOutLength;
    }

    public void UpdateVerticesLocalTransformFrom(int blockIndex)
    {
        if (blockIndex == 0)
            MeasureFirst();
        for (int i = blockIndex; i < LastVertexIndex; i++)
            UpdateVertexLocalTransform(i);
    }

    public void UpdateVertexLocalTransform(int blockIndex) =>
        GetNextStoredVertex(blockIndex).UpdateLocalTransform(GetVertex(blockIndex).LocalToWorld);

    /// <summary>Returns the next vertex. At the end of a closed spline, this is the copy of the first vertex.</summary>
    internal SplineVertex GetNextStoredVertex(int index) => _vertices[index + 1];

    public void UpdateLastVertex()
    {
        LastVertex.Set(FirstVertex);
        LastVertex.UpdateLocalTransform(GetVertex(LastVertexIndex - 1).LocalToWorld);
    }

    /// <summary>Updates the last vertex of a closed spline from the first one.</summary>
    public bool TryUpdateLastVertex()
    {
        if (!_closed || VertexCount < 2)
            return false;
        UpdateLastVertex();
        return true;
    }

    /// <summary>Called when a tool has changed a vertex.</summary>
    internal void OnEdited()
    {
        _linearSpline = null;
        CheckSlopes();
    }

    /// <summary>Levels both ends of each segment that must stay level, except for the spline's last vertex.</summary>
    public void CheckSlopes()
    {
        if (_checkingSlopes)
            return;
        _checkingSlopes = true;
        try
        {
            for (int i = 0; i < LastVertexIndex; i++)
            {
                if (!SlopeLocked(i))
                    continue;
                for (int end = i; end <= i + 1 && end < LastVertexIndex; end++)
                    Level(end);
            }
        }
        finally
        {
            _checkingSlopes = false;
        }
    }

    private void Level(int index)
    {
        if (GetVertex(index).PitchAngle == 0f)
            return;
        GetVertex(index).PitchAngle = 0f;
        UpdateVertex(index, computePosition: false);
        UpdateVertices(computePosition: false);
    }

    private void MeasureFirst()
    {
        if (VertexCount > 0)
            FirstVertex.UpdateLocalTransform(Matrix4x4.Identity);
    }
}
