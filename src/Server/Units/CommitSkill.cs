using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Units;

public sealed class CommitSkill(Requests.CommitSkill asked) : Command
{
    public override object? Run(Call call)
    {
        UnitObject unit = call.Player.OwnUnit(asked.UnitID);
        int[] before = unit.SkillIds;
        int[] wanted = [.. new[] { asked.skill1, asked.skill2, asked.skill3 }.Select(static id => Math.Max(id, SkillSlots.Free))];
        int[] chosen = [.. wanted.Where(static id => id >= 0)];
        Refusal.Unless(chosen.Distinct().Count() == chosen.Length, "error_SkillTwice");
        UnitDataObject kind = call.Tables.Unit(asked.UnitID) ?? throw new Refusal(Refusal.BadRequest);
        for (int i = 0; i < wanted.Length; i++)
        {
            if (wanted[i] == before[i])
                continue;
            Refusal.Unless(i >= (kind.fixedSkill?.Length ?? 0) || kind.fixedSkill.At(i) < 0, "error_SkillIsFixed");
            bool isOwned = wanted[i] < 0 || call.Player.Count(GoodsKind.Skill, wanted[i]) != 0;
            Refusal.Unless(isOwned && (wanted[i] < 0 || call.Player.CanLearn(kind, wanted[i])), "error_SkillNotOwned");
        }
        unit.SkillIds = wanted;
        return null;
    }
}
