namespace Zorvik.TrackCommon;

// Who changes one vertex changes where the others lie: each knows its place as seen from the one before.
public partial class Spline
{
    /// <summary>Levelling a vertex changes vertices, which asks for level ones again.</summary>
    private static bool _checkingSlopes;

    // A track decides these for its pieces, by the index of their first vertex.

    /// <summary>The next vertex keeps its angles as seen from this one.</summary>
    public virtual bool RelativeRotationLocked(int index) => false;

    /// <summary>The piece stays level.</summary>
    public virtual bool SlopeLocked(int index) => false;
    public virtual bool CurveVisible(int index) => true;
    public virtual bool VertexVisible(int index) => true;

    /// <summary>Tools keep a step here that can be taken back. The running game has none.</summary>
    public virtual void UndoRecord(string commandName)
    {
    }

    public virtual void OnVertexChanged(int index)
    {
        _linearSpline = null;
        if (index == 0 && _closed && VertexCount > 1) OnVertexChanged(LastVertexIndex);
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

    /// <summary>Inserts a vertex. It comes where its length and angles put it, and those behind it keep their shape.</summary>
    public void InsertVertex(int index, SplineVertex vertex)
    {
        RestoreVertices();
        _vertices.Insert(index, vertex);
        Renumber(index);
        if (index > 0) UpdateVertex(index - 1, computePosition: true);
        UpdateVertices(computePosition: false);
    }

    public void RemoveVertexAt(int index)
    {
        RestoreVertices();
        _vertices.RemoveAt(index);
        Renumber(index);
        if (VertexCount <= 2) IsClosed = false;
        UpdateVertices(computePosition: false);
    }

    /// <summary>Makes all vertices measure how they lie as seen from the one before.</summary>
    public void RestoreVertices() => UpdateVerticesLocalTransformFrom(0);

    public void UpdateVertices(bool computePosition)
    {
        bool isClosed = _closed;
        IsClosed = false;
        UpdateVerticesFrom(0, computePosition);
        IsClosed = isClosed;
    }

    /// <summary>Lays the way out anew from a vertex on.</summary>
    public void UpdateVerticesFrom(int blockIndex, bool computePosition)
    {
        if (blockIndex == 0) MeasureFirst();
        for (int i = blockIndex; i < LastVertexIndex; i++) UpdateVertex(i, computePosition);
        TryUpdateLastVertex();
    }

    /// <summary>The next vertex follows. Placed anew, both handles between them are of one length.</summary>
    public void UpdateVertex(int blockIndex, bool computePosition)
    {
        SplineVertex vertex = GetVertex(blockIndex), next = GetNextStoredVertex(blockIndex);
        next.Update(vertex.LocalToWorld, computePosition);
        if (computePosition) vertex.TangentInLength = -next.TangentOutLength;
    }

    public void UpdateVerticesLocalTransformFrom(int blockIndex)
    {
        if (blockIndex == 0) MeasureFirst();
        for (int i = blockIndex; i < LastVertexIndex; i++) UpdateVertexLocalTransform(i);
    }

    public void UpdateVertexLocalTransform(int blockIndex) => GetNextStoredVertex(blockIndex).UpdateLocalTransform(GetVertex(blockIndex).LocalToWorld);

    /// <summary>The vertex behind another one. At the end of a closed spline it is the copy, so that the first vertex isn't placed from the last one.</summary>
    internal SplineVertex GetNextStoredVertex(int index) => _vertices[index + 1];

    public void UpdateLastVertex()
    {
        LastVertex.Set(FirstVertex);
        LastVertex.UpdateLocalTransform(GetVertex(LastVertexIndex - 1).LocalToWorld);
    }

    /// <summary>Makes the end of a closed spline follow its start.</summary>
    public bool TryUpdateLastVertex()
    {
        if (!_closed || VertexCount < 2) return false;
        UpdateLastVertex();
        return true;
    }

    /// <summary>A tool changed a vertex: lengths are measured anew, and level pieces stay level.</summary>
    internal void OnEdited()
    {
        _linearSpline = null;
        CheckSlopes();
    }

    /// <summary>Levels the ends of all pieces that have to be level.</summary>
    public void CheckSlopes()
    {
        if (_checkingSlopes) return;
        _checkingSlopes = true;
        try
        {
            for (int i = 0; i < LastVertexIndex; i++)
            {
                if (!SlopeLocked(i)) continue;
                for (int end = i; end <= i + 1 && end < LastVertexIndex; end++) Level(end);
            }
        }
        finally
        {
            _checkingSlopes = false;
        }
    }

    private void Level(int index)
    {
        if (GetVertex(index).PitchAngle == 0f) return;
        GetVertex(index).PitchAngle = 0f;
        UpdateVertex(index, computePosition: false);
        UpdateVertices(computePosition: false);
    }

    private void MeasureFirst()
    {
        if (VertexCount > 0) FirstVertex.UpdateLocalTransform(Matrix4x4.Identity);
    }
}
