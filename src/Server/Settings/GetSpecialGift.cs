using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Settings;

public sealed class GetSpecialGift(Requests.GetSpecialGift asked) : Command
{
    /// <summary>After this many wrong codes in a row, the next one has to wait for some seconds.</summary>
    private const int MostWrong = 5, Pause = 600;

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

        /// <summary>The number of wrong codes in a row, and the time of the last one.</summary>
        public int wrong;
        public long lastWrong;
    }

    public override object Run(Call call)
    {
        UsedCodes own = call.Own<UsedCodes>();
        bool rests = own.wrong >= MostWrong && call.Now.Seconds - own.lastWrong is >= 0 and < Pause;
        Refusal.Unless(!rests, "error_TooManyCodes");
        string wanted = Bare(asked.code);
        GiftCode? known = call.Tables.OwnRows<GiftCode>().Find(row => Bare(row.code) == wanted);
        if (known is null || known.time?.IsInTime(call.Now.Date) == false)
        {
            // Returned, since a refusal would also forget the count.
            (own.wrong, own.lastWrong) = (own.wrong + 1, call.Now.Seconds);
            return "error_GiftCodeInvalid";
        }
        Refusal.Unless(!own.codes.Contains(known.code), "error_GiftCodeUsed");
        own.codes.Add(known.code);
        own.wrong = 0;
        foreach (DropItem gift in known.gifts)
            call.Player.SendGift(gift.Goods, "Gift_From_Door", known.message);
        return "ok";
    }

    /// <summary>A code without spaces and marks, in capitals. Some are said in stories, where a mark ends them.</summary>
    public static string Bare(string code) =>
        string.Concat(code.Where(static letter => !char.IsWhiteSpace(letter) && !char.IsPunctuation(letter))).ToUpperInvariant();
}
