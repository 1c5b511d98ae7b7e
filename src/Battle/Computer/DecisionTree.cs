using Vellmarch.Battle.Rules;

namespace Vellmarch.Battle.Computer;

/// <summary>A question about the acting unit.</summary>
public delegate bool EvaluationDelegate(Unit ego);

/// <summary>A step that changes the plan of the acting unit.</summary>
public delegate void ActionDelegate(Unit ego);

/// <summary>A graph of yes-or-no questions. It knows nothing of battles.</summary>
public sealed class DecisionTree
{
    private readonly DecisionTreeNode rootNode;

    /// <param name="rows">The nodes with the names of those that follow them; the first one is the root.</param>
    public DecisionTree(params ReadOnlySpan<Row> rows)
    {
        Dictionary<string, DecisionTreeNode> nodes = new(rows.Length);
        foreach (Row row in rows)
            nodes.Add(row.Name, new DecisionTreeNode(row.Name, row.Criterion, row.Action));
        foreach (Row row in rows)
        {
            DecisionTreeNode node = nodes[row.Name];
            node.nodeTrue = row.Yes is null ? null : nodes[row.Yes];
            node.nodeFalse = row.No is null ? null : nodes[row.No];
        }
        rootNode = nodes[rows[0].Name];
    }

    /// <summary>Walks from the root until a node has no successor. An edge may lead back to an earlier node.</summary>
    /// <param name="passed">Takes the names of the nodes on the way.</param>
    public void Evaluate(Unit ego, ICollection<string>? passed = null)
    {
        for (DecisionTreeNode? node = rootNode; node is not null; node = node.Evaluate(ego))
            passed?.Add(node.Name);
    }

    /// <summary>A node as written in the table.</summary>
    /// <param name="Name">The name by which other rows refer to it.</param>
    /// <param name="Criterion">The question; without one the walk ends here.</param>
    /// <param name="Yes">Where a yes leads; null ends the walk.</param>
    /// <param name="No">Where a no leads; null ends the walk.</param>
    /// <param name="Action">What runs before the question is asked.</param>
    public readonly record struct Row(
        string Name, EvaluationDelegate? Criterion, string? Yes = null, string? No = null, ActionDelegate? Action = null);
}

public sealed class DecisionTreeNode(string name, EvaluationDelegate? criterion, ActionDelegate? action)
{
    public string Name { get; } = name;

    public DecisionTreeNode? nodeTrue { get; internal set; }

    public DecisionTreeNode? nodeFalse { get; internal set; }

    /// <summary>Runs the action, asks the question, and returns the next node.</summary>
    public DecisionTreeNode? Evaluate(Unit ego)
    {
        action?.Invoke(ego);
        if (criterion is null)
            return null;
        return criterion(ego) ? nodeTrue : nodeFalse;
    }
}
