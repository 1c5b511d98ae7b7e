using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Settings;

/// <summary>Exchanges a gift code. Every player can use each code once.</summary>
public sealed class GetSpecialGift(Requests.GetSpecialGift asked) : Command
{
    /// <summary>Sent as a good reply, since clients show the caption of an error word there.</summary>
    public override object Refused(string word, string text) => word;

    /// <summary>A row of Server/GiftCodes.json.</summary>
    public sealed class GiftCode
    {
        public string code = "";
        public TimePeriod? time;
        public List<DropItem> gifts = [];
        public string message = "";
    }

    public sealed class UsedCodes
    {
        public List<string> codes = [];
    }

    public override object Run(Call call)
    {
        string wanted = asked.code.Trim();
        GiftCode? known = call.Tables.OwnRows<GiftCode>("GiftCodes.json")
            .Find(row => row.code.Equals(wanted, StringComparison.OrdinalIgnoreCase));
        Refusal.Unless(known != null && known.time?.IsInTime(call.Now.Date) != false, "error_GiftCodeInvalid");
        List<string> used = call.Own<UsedCodes>().codes;
        Refusal.Unless(!used.Contains(known.code), "error_GiftCodeUsed");
        used.Add(known.code);
        foreach (DropItem gift in known.gifts)
            call.Player.SendGift(gift.type!, gift.value, gift.amount, "Gift_From_Door", known.message);
        return "ok";
    }
}
