using Vellmarch.Engine.World;

namespace Vellmarch.Engine.Platform.Graphics;

/// <summary>A surface that stays as it was made. It is cut into pieces by place, so that those out of sight can be skipped.</summary>
internal sealed class GpuMesh(MeshData mesh) : IDisposable
{
    /// <summary>Edge of a piece in units of the world.</summary>
    private const float PieceSize = 9;

    private readonly Piece[] pieces = [.. MeshCutter.Cut(mesh, PieceSize).Select(static piece => new Piece(piece))];

    /// <param name="isSeen">Tells whether any of what lies within an extent may be in the picture; null draws everything.</param>
    /// <param name="plain">Leaves out triangles that hardly show.</param>
    public void Draw(Func<Extent, bool>? isSeen, bool plain, bool onlyOutlined = false)
    {
        foreach (Piece piece in pieces)
        {
            if (isSeen?.Invoke(piece.Extent) != false)
                piece.Draw(plain, onlyOutlined);
        }
    }

    public void Dispose()
    {
        foreach (Piece piece in pieces)
            piece.Dispose();
    }

    private sealed class Piece : IDisposable
    {
        private readonly GpuVertices<GpuVertex> vertices;
        private readonly MeshDetail.Triangles full;
        private MeshDetail.Triangles? plain;
        private MeshDetail.Triangles shown;

        /// <summary>Null as soon as both forms are known, since it holds all corners.</summary>
        private MeshDetail? detail;

        public Piece(MeshData mesh)
        {
            Extent = mesh.Extent;
            detail = MeshDetail.Of(mesh);
            shown = full = detail.Full;
            vertices = new GpuVertices<GpuVertex>(
                Array.ConvertAll(mesh.Vertices, GpuVertex.Of), [.. shown.Outlined, .. shown.Others], GpuVertex.Layout, changes: false);
        }

        public Extent Extent { get; }

        public void Draw(bool isPlain, bool onlyOutlined)
        {
            if (isPlain && detail?.Plain is { } ready && ready != full)
                (plain, detail) = (ready, null);
            MeshDetail.Triangles wanted = isPlain ? plain ?? full : full;
            if (shown != wanted)
            {
                shown = wanted;
                vertices.Update([.. shown.Outlined, .. shown.Others]);
            }
            vertices.Draw(0, shown.Outlined.Length + (onlyOutlined ? 0 : shown.Others.Length));
        }

        public void Dispose() => vertices.Dispose();
    }
}
