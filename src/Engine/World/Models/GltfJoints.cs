using System.Numerics;
using SharpGLTF.Schema2;

namespace Vellmarch.Engine.World;

/// <summary>The skeleton of a glTF file, with every joint after its parent whatever the order in the file.</summary>
internal sealed class GltfJoints
{
    private readonly Dictionary<Node, int> places = [];

    public GltfJoints(ModelRoot root, GltfSpace space)
    {
        Dictionary<Node, Matrix4x4> binds = [];
        foreach (Skin skin in root.LogicalSkins)
        {
            for (int i = 0; i < skin.JointsCount; i++)
            {
                (Node joint, Matrix4x4 bind) = skin.GetJoint(i);
                binds.TryAdd(joint, bind);
            }
        }
        if (binds.Count == 0)
            return;
        if (binds.Count > byte.MaxValue + 1)
            throw new InvalidDataException($"{binds.Count} joints are more than the 256 that a surface can name");
        // Some tools model a surface in a space of its own. Here it lies in that of the whole model, as it looks at rest.
        (Node first, Matrix4x4 firstBind) = binds.First();
        ToModel = firstBind * first.WorldMatrix;
        if (!Matrix4x4.Invert(ToModel, out Matrix4x4 fromModel))
            throw new InvalidDataException($"the joint '{first.Name}' has no size");
        List<Joint> joints = [];
        foreach (Node node in binds.Keys)
            Add(node);
        Skeleton = new Skeleton(joints);

        int Add(Node node)
        {
            if (places.TryGetValue(node, out int known))
                return known;
            Node? above = node.VisualParent;
            while (above != null && !binds.ContainsKey(above))
                above = above.VisualParent;
            int parent = above is null ? -1 : Add(above);
            Matrix4x4 rest = node.WorldMatrix;
            if (above != null && Matrix4x4.Invert(above.WorldMatrix, out Matrix4x4 back))
                rest *= back;
            if (!Matrix4x4.Decompose(rest, out Vector3 scale, out Quaternion turn, out Vector3 place))
                throw new InvalidDataException($"the joint '{node.Name}' is skewed");
            joints.Add(
                new Joint(node.Name ?? "", parent, space.Place(place), space.Turn(turn), scale, space.Matrix(fromModel * binds[node])));
            return places[node] = joints.Count - 1;
        }
    }

    public Skeleton? Skeleton { get; }

    /// <summary>From the space in which surfaces with a skin were modelled.</summary>
    public Matrix4x4 ToModel { get; } = Matrix4x4.Identity;

    /// <summary>The place of a joint in the skeleton, or -1.</summary>
    public int Find(Node? node) => node != null && places.TryGetValue(node, out int place) ? place : -1;

    /// <summary>The joint that carries a node which has no skin of its own, like a hat put on the head.</summary>
    public int Above(Node node)
    {
        for (Node? above = node; above != null; above = above.VisualParent)
        {
            if (Find(above) is >= 0 and var place)
                return place;
        }
        return -1;
    }
}
