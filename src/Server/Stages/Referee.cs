using System.Security.Cryptography;
using System.Text;
using Vellmarch.Battle;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Stages;

/// <summary>
/// Replays battles to check the outcome that clients report. Both sides begin with the settings that the server has made, so the player's
/// orders are all that is needed.
/// </summary>
/// <param name="content">The world's tables.</param>
/// <param name="folder">The folder of the tables.</param>
/// <param name="log">Receives errors during replays.</param>
public sealed class Referee(ContentFolder content, string folder, ILogger log)
{
    /// <summary>The time limit of a replay. The longest battles take a tenth of a second.</summary>
    private static readonly TimeSpan Limit = TimeSpan.FromSeconds(5);

    /// <summary>Limits the number of replays at a time, so that other commands always find a free processor.</summary>
    private readonly SemaphoreSlim seats = new(Math.Max(1, Environment.ProcessorCount / 2));

    private readonly Lazy<TableData> data = new(() => new TableData(Path.Combine(folder, "StaticData")));

    private readonly Lazy<string> rules = new(() => FindRules(content));

    /// <summary>The tables of battles.</summary>
    public TableData Data => data.Value;

    /// <summary>
    /// Identifies the version of tables and program that battles use. A battle that began under another version cannot be replayed.
    /// </summary>
    public string Rules => rules.Value;

    /// <summary>A finished battle, as a client reports it.</summary>
    /// <param name="Quest">The stage.</param>
    /// <param name="SetUp">The settings, packed.</param>
    /// <param name="Retries">The number of paid retries.</param>
    /// <param name="Effects">The events that the server has sent.</param>
    public sealed record Claim(QuestObject Quest, string SetUp, int Retries, List<List<CommitMidBattleEffect>> Effects);

    /// <param name="claim">The reported battle.</param>
    /// <param name="orders">All orders, as the client packed them.</param>
    /// <returns>The battle after the last order; null when these orders are impossible.</returns>
    public StageBattle? Check(Claim claim, string orders)
    {
        seats.Wait();
        try
        {
            List<StageCommand> all = Packed.Read<List<StageCommand>>(orders);
            bool isPaid = all.Count(static order => order.type == StageCommand.CommandType.Retry) <= claim.Retries;
            if (!isPaid || !all.TrueForAll(order => IsTrue(order, claim)))
                return null;
            return BattleReplay.Play(Data, claim.Quest, Packed.Read<StageSettingData>(claim.SetUp), all, Limit);
        }
        catch (FormatException)
        {
            return null;
        }
        catch (Exception problem) when (problem is not OutOfMemoryException)
        {
            // Modified clients may send orders that the rules do not expect.
            log.LogWarning(problem, "A battle broke off when it was played again");
            return null;
        }
        finally
        {
            seats.Release();
        }
    }

    /// <summary>Whether the effects in an order were sent by this server.</summary>
    private static bool IsTrue(StageCommand order, Claim claim) =>
        order.effects is not { Count: > 0 } told || claim.Effects.Exists(given => Json.Write(given) == Json.Write(told));

    private static string FindRules(ContentFolder content)
    {
        using IncrementalHash hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (Type part in (Type[])[typeof(StageBattle), typeof(QuestObject)])
            hash.AppendData(part.Module.ModuleVersionId.ToByteArray());
        foreach (string path in content.Tables.Where(static path => path != ContentFolder.LanguageFile))
            hash.AppendData(Encoding.UTF8.GetBytes(content.Read(path)!));
        return Convert.ToHexStringLower(hash.GetHashAndReset());
    }
}
