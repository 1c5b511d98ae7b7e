using System.Numerics;
using System.Runtime.InteropServices;
using Vellmarch.Engine.World;

namespace Vellmarch.Engine.Platform.Graphics.Scenes;

/// <summary>
/// The surfaces of all models in graphics memory, laid side by side so that any number of them takes few draw calls. Each
/// knows by its number where its joints and its paint are written down.
/// </summary>
internal sealed class ModelBatch : IDisposable
{
    /// <summary>Numbers of four that a joint and a painted surface take; unit.vert knows them too.</summary>
    private const int JointSize = 4, PaintSize = 8;

    private readonly Dictionary<ModelRenderer, BatchedSurface[]> surfaces = [];
    private readonly List<BatchPage> pages = [];
    private readonly Stack<int> freeNumbers = new();
    private readonly GpuNumbers joints = new(1024), paints = new(512);
    private readonly List<Vector4> jointRows = [];
    private readonly Dictionary<Component, int> jointStarts = [];
    private readonly HashSet<ModelRenderer> written = [];
    private Vector4[] paintRows = [];
    private int count;

    /// <summary>Brings the surfaces in line with what is shown; call it once a frame before the cameras draw.</summary>
    public void Begin()
    {
        foreach (ModelRenderer renderer in surfaces.Keys.Where(static renderer => !renderer.IsRunning).ToArray())
            Forget(renderer);
        jointRows.Clear();
        jointStarts.Clear();
        written.Clear();
    }

    /// <summary>Writes down how models stand and look right now, for those that some camera is going to see.</summary>
    public void Write(ModelRenderer renderer)
    {
        if (!written.Add(renderer))
            return;
        int start = WriteJoints(renderer);
        foreach (BatchedSurface surface in SurfacesOf(renderer))
            surface.Write(paintRows.AsSpan(surface.Number * PaintSize, PaintSize), start);
    }

    /// <summary>Sends what was written; call it before the first camera draws.</summary>
    public void Send()
    {
        joints.Update(CollectionsMarshal.AsSpan(jointRows));
        paints.Update(paintRows.AsSpan(0, count * PaintSize));
    }

    /// <summary>Chooses what the next calls draw.</summary>
    public void Choose(IReadOnlyList<ModelRenderer> seen, bool plain)
    {
        foreach (BatchPage page in pages)
            page.Chosen.Clear();
        foreach (ModelRenderer renderer in seen)
        {
            foreach (BatchedSurface surface in SurfacesOf(renderer))
                surface.Page.Chosen.Add(surface);
        }
        foreach (BatchPage page in pages)
            page.Arrange(plain);
    }

    /// <summary>Draws the chosen surfaces with programs that read their joints and paints.</summary>
    public void Draw(BatchGroup group, GpuProgram plain, GpuProgram textured, Action<GpuProgram> prepare)
    {
        foreach (IGrouping<bool, BatchPage> pages in pages.Where(page => page.Has(group)).GroupBy(page => page.Texture != null))
        {
            GpuProgram program = (pages.Key ? textured : plain).Use().Bind("joints", joints.Texture, 4).Bind("paints", paints.Texture, 5);
            prepare(program);
            foreach (BatchPage page in pages)
            {
                if (page.Texture != null)
                    program.Bind("picture", GpuTexture.Of(page.Texture), 6).Bind("dyeMask", GpuTexture.Of(page.DyeMask ?? page.Texture), 7)
                        .Set("masked", page.DyeMask is null ? 0f : 1f);
                page.Draw(group);
            }
        }
    }

    public void Dispose()
    {
        foreach (BatchPage page in pages)
            page.Dispose();
        joints.Dispose();
        paints.Dispose();
    }

    private BatchedSurface[] SurfacesOf(ModelRenderer renderer)
    {
        if (surfaces.TryGetValue(renderer, out BatchedSurface[]? known) && Array.TrueForAll(known, static surface => surface.IsCurrent))
            return known;
        Forget(renderer);
        return surfaces[renderer] = [.. renderer.Surfaces.Select((_, i) => Load(renderer, i))];
    }

    private BatchedSurface Load(ModelRenderer renderer, int index)
    {
        if (!freeNumbers.TryPop(out int number))
            number = count++;
        if (count * PaintSize > paintRows.Length)
            Array.Resize(ref paintRows, Math.Max(count * PaintSize, paintRows.Length * 2));
        ModelMaterial material = renderer.MaterialFor(index);
        MeshData mesh = renderer.Surfaces[index].Mesh;
        foreach (BatchPage page in pages)
        {
            if (page.Texture == material.Texture && page.DyeMask == material.DyeMask && page.TryLoad(renderer, index, number) is { } loaded)
                return loaded;
        }
        BatchPage added = new(material.Texture, material.DyeMask, mesh.Vertices.Length);
        pages.Add(added);
        return added.TryLoad(renderer, index, number)!;
    }

    private void Forget(ModelRenderer renderer)
    {
        if (!surfaces.Remove(renderer, out BatchedSurface[]? known))
            return;
        foreach (BatchedSurface surface in known)
        {
            surface.Page.Free(surface);
            freeNumbers.Push(surface.Number);
            // One empty page of plain surfaces is kept for other models, but hardly any other uses this texture.
            if (surface.Page.IsEmpty && (surface.Page.Texture != null || pages.Exists(page => page.IsEmpty && page != surface.Page))
                && pages.Remove(surface.Page))
                surface.Page.Dispose();
        }
    }

    private int WriteJoints(ModelRenderer renderer)
    {
        Rig? rig = renderer.Rig;
        Component owner = rig as Component ?? renderer;
        if (jointStarts.TryGetValue(owner, out int start))
            return start;
        start = jointStarts[owner] = jointRows.Count / JointSize;
        if (rig?.Skeleton is not { } skeleton)
        {
            Add(renderer.Object.World);
            return start;
        }
        Matrix4x4 world = rig.Object.World;
        ReadOnlySpan<Matrix4x4> places = rig.Places;
        for (int i = 0; i < places.Length; i++)
            Add(skeleton[i].FromSurface * places[i] * world);
        return start;

        void Add(in Matrix4x4 m)
        {
            jointRows.Add(new Vector4(m.M11, m.M21, m.M31, m.M41));
            jointRows.Add(new Vector4(m.M12, m.M22, m.M32, m.M42));
            jointRows.Add(new Vector4(m.M13, m.M23, m.M33, m.M43));
            jointRows.Add(default);
        }
    }
}
