using System.Security.Cryptography;
using System.Text;
using Vellmarch.Battle;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Stages;

/// <summary>
/// Plays battles again whose outcome clients tell. Both sides begin from the settings that the server has made, so the player's
/// orders are all that has to be told.
/// </summary>
/// <param name="content">The world's tables.</param>
/// <param name="folder">Where they lie.</param>
/// <param name="log">Hears of battles that break off.</param>
public sealed class Referee(ContentFolder content, string folder, ILogger log)
{
    /// <summary>The longest battles take a tenth of a second.</summary>
    private static readonly TimeSpan Limit = TimeSpan.FromSeconds(5);

    /// <summary>However many battles end at once, other commands find a free processor.</summary>
    private readonly SemaphoreSlim seats = new(Math.Max(1, Environment.ProcessorCount / 2));

    private readonly Lazy<TableData> data = new(() => new TableData(Path.Combine(folder, "StaticData")));

    private readonly Lazy<string> rules = new(() => FindRules(content));

    /// <summary>The tables of battles.</summary>
    public TableData Data => data.Value;

    /// <summary>
    /// Names the tables and the program by which battles are played. One that began under others, before the game was brought up to
    /// date, cannot be played again.
    /// </summary>
    public string Rules => rules.Value;

    /// <summary>A battle that a client says is over.</summary>
    /// <param name="Quest">The stage.</param>
    /// <param name="SetUp">The settings, packed.</param>
    /// <param name="Retries">How often another try was paid for.</param>
    /// <param name="Effects">What the server has let befall the units.</param>
    public sealed record Claim(QuestObject Quest, string SetUp, int Retries, List<List<CommitMidBattleEffect>> Effects);

    /// <param name="claim">What is known of the battle.</param>
    /// <param name="orders">All orders, as the client packed them.</param>
    /// <returns>The battle after the last order; null when it cannot have gone like that.</returns>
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
            // Rules meet orders here that no client of ours would give.
            log.LogWarning(problem, "A battle broke off when it was played again");
            return null;
        }
        finally
        {
            seats.Release();
        }
    }

    /// <summary>Effects come from this server, or not at all.</summary>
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
