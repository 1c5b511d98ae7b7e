using Vellmarch.Session.Storage;

namespace Vellmarch.Client.App.Title;

/// <summary>The house rules, which a new player accepts.</summary>
public sealed class UserTreatyPanel : Panel
{
    private const string File = "StaticData/UserTreaty.txt";
    private const int Longest = 1000;

    private readonly PaperPanel sheet;
    private readonly Label UserTreatyContent;
    private readonly TickRow Checked;
    private readonly GoldButton ok;
    private Action? Confirm, Cancel;

    public UserTreatyPanel()
    {
        (Width, Height) = (Screen.LayoutWidth, Screen.LayoutHeight);
        OnTop = true;
        Children.Add(new Shade { Darkness = 0.5f });
        Children.Add(sheet = new PaperPanel
        {
            Name = "treaty", Width = 880, Height = 560,
            Children =
            {
                new Label { Caption = "Treaty_Title", Style = Lettering.Heading, Position = new Vector2(0, 236) },
                new Rule { Width = 420, Position = new Vector2(0, 210) },
                (UserTreatyContent = new Label
                {
                    Name = "text", Style = Lettering.Body, Width = 700, Height = 310, Wraps = true, Align = new Vector2(0, 0.5f),
                    Position = new Vector2(0, 42),
                }),
                new Rule { Width = 640, Position = new Vector2(0, -128) },
                (Checked = new TickRow
                {
                    Name = "agree", Caption = "Treaty_Agree", Width = 480, Position = new Vector2(45, -164), Changed = _ => Agree(),
                }),
                WebAddress == "" ? null : new RoundButton
                {
                    Name = "read more", Icon = "OpenInNew", Diameter = 40, Position = new Vector2(360, 236), Clicked = OnWebLink,
                },
                new PaperButton
                {
                    Name = "refuse", Caption = "Cancel", LeadsBack = true, Position = new Vector2(-116, -222), Clicked = OnNoCallback,
                },
                (ok = new GoldButton
                {
                    Name = "accept", Caption = "Treaty_Accept", Position = new Vector2(116, -222), Clicked = OnOkCallback,
                }),
            },
        });
        Object.Active = false;
    }

    /// <summary>The address of the full rules; empty while the panel shows all of them.</summary>
    private static string WebAddress => Caption.Get("Agreement_URL");

    public bool AgreeTreaty => Checked.IsOn;

    public void Open(Action confirm, Action cancel)
    {
        (Confirm, Cancel) = (confirm, cancel);
        ButtonSFX.Tip();
        string treaty = FileManager.LoadText(File);
        UserTreatyContent.Text = treaty.Length > Longest ? treaty[..Longest] : treaty;
        Checked.IsOn = false;
        SetCheckBox();
        this.Show();
        sheet.PopIn();
    }

    private static void OnWebLink() => Host.OpenAddress(WebAddress);

    private void SetCheckBox() => ok.Enabled = AgreeTreaty;

    private void Agree()
    {
        SetCheckBox();
        // Another Enter would take the tick away again: it leads in.
        if (AgreeTreaty)
            KeyFocus.Renew(Checked.Object);
    }

    private void OnOkCallback()
    {
        ButtonSFX.Open();
        if (!AgreeTreaty)
            return;
        this.Hide();
        Confirm?.Invoke();
    }

    private void OnNoCallback()
    {
        this.Hide();
        Cancel?.Invoke();
    }
}
