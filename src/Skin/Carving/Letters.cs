namespace Vellmarch.Skin.Carving;

/// <summary>The strokes of every letter, digit and sign of the display face.</summary>
public static class Letters
{
    public static readonly HashSet<string> ClosePairs =
        ["AT", "AV", "AW", "AY", "TA", "VA", "WA", "YA", "LT", "LV", "LY", "PA", "FA", "TJ", "LW"];

    public static readonly HashSet<string> NearPairs =
    [
        "RT", "RV", "RY", "AC", "AO", "OA", "TO", "OT", "YO", "OY", "VO", "OV", "DA", "AD", "AG", "KO", "RO", "TC", "CT", "LO", "DY", "DV",
        "OX",
    ];

    /// <summary>Draws a character and gives the room it takes, or nothing when the face lacks it.</summary>
    public static float? Draw(LetterPen pen, char letter)
    {
        const float top = LetterPen.Capital;
        float thick = pen.Thick, thin = pen.Thin, slim = pen.Thin * 1.15f;
        float upper = top - thin / 2, lower = thin / 2;

        switch (letter)
        {
            case 'A':
                pen.Line(70, 0, 322, top, slim, 0.7f, 0).Line(348, top, 590, 0, thick, 0).Bar(170, 470, 205, false, false, endFree: false);
                return 650;
            case 'B':
                pen.Stem(110).Bowl(110, 345, top, 500).Bowl(110, 0, 345 + thin, 545);
                return 595;
            case 'C':
                pen.Arc(365, 350, 325, 362, 46, 306, 1.5f, 0.35f);
                return 625;
            case 'D':
                pen.Stem(110).Bowl(110, 0, top, 650);
                return 700;
            case 'E':
                pen.Stem(110).Bar(110, 490, upper, true, false).Bar(110, 440, 360, true, true).Bar(110, 510, lower, false, true);
                return 550;
            case 'F':
                pen.Stem(110).Bar(110, 490, upper, true, false).Bar(110, 440, 345, true, true);
                return 520;
            case 'G':
                // Without a clear bar it reads as a C when small.
                pen.Arc(365, 350, 325, 362, 42, 312, 1.6f).Line(600, 45, 600, 330, thick, 0)
                    .Bar(400, 640, 330, false, false, endFree: false);
                return 715;
            case 'H':
                pen.Stem(110).Stem(590).Bar(110, 590, 360, false, false, endFree: false);
                return 700;
            case 'I':
                pen.Stem(110);
                return 220;
            case 'J':
                pen.Line(270, 160, 270, top, thick, 0)
                    .Curve((270, 190, thick), (262, 80, thick), (190, -5, thin * 1.3f), (85, 15, thin * 1.7f));
                return 380;
            case 'K':
                pen.Stem(110).Line(165, 300, 545, top, slim, 0, 0.7f).Line(270, 400, 590, 0, thick, 0);
                return 640;
            case 'L':
                pen.Stem(110).Bar(110, 500, lower, false, true);
                return 535;
            case 'M':
                pen.Line(85, 0, 135, top, slim, 0.7f).Line(150, top, 420, 0, thick, 0.2f, 0).Line(690, top, 430, 0, slim, 0.2f, 0)
                    .Line(700, top, 745, 0, thick);
                return 850;
            case 'N':
                pen.Line(100, 0, 100, top, slim, 0.7f, 0).Line(115, top, 610, 0, thick, 0.3f, 0).Line(625, 0, 625, top, slim, 0, 0.7f);
                return 725;
            case 'O':
                pen.Arc(375, 350, 335, 362, 0, 360);
                return 750;
            case 'P':
                pen.Stem(110).Bowl(110, 290, top, 540);
                return 570;
            case 'Q':
                pen.Arc(375, 350, 335, 362, 0, 360).Curve((370, 130, thin), (470, 40, thick), (590, -80, thick), (730, -120, thin));
                return 750;
            case 'R':
                pen.Stem(110).Bowl(110, 320, top, 520).Line(300, 360, 575, 0, thick, 0);
                return 620;
            case 'S':
                pen.Curve((455, 545, thin * 2.1f), (420, 635, thin * 1.3f), (285, 675, thin), (140, 625, thick * 0.85f), (125, 490, thick),
                    (285, 365, thick * 1.12f), (435, 235, thick), (425, 85, thick * 0.85f), (275, 24, thin), (125, 65, thin * 1.3f),
                    (80, 170, thin * 2.1f));
                return 555;
            case 'T':
                pen.Stem(305).Bar(30, 580, upper, true, false, startFree: true);
                return 610;
            case 'U':
                pen.Line(110, 240, 110, top, thick, 0).Line(600, 240, 600, top, slim, 0, 0.7f)
                    .Curve(
                        (110, 300, thick), (118, 170, thick), (210, 45, thick * 0.75f), (365, 18, thin), (520, 60, thin), (592, 175, slim),
                        (600, 300, slim));
                return 700;
            case 'V':
                pen.Line(70, top, 325, 0, thick, endFlare: 0).Line(585, top, 345, 0, slim, 0.7f, 0);
                return 650;
            case 'W':
                pen.Line(65, top, 275, 0, thick, endFlare: 0).Line(470, top, 290, 0, slim, 0, 0).Line(470, top, 675, 0, thick, 0, 0)
                    .Line(890, top, 690, 0, slim, 0.7f, 0);
                return 950;
            case 'X':
                pen.Line(85, top, 580, 0, thick).Line(560, top, 80, 0, slim, 0.7f, 0.7f);
                return 655;
            case 'Y':
                pen.Line(70, top, 315, 300, thick, endFlare: 0).Line(560, top, 320, 300, slim, 0.7f, 0)
                    .Line(315, 0, 315, 340, thick, endFlare: 0);
                return 625;
            case 'Z':
                pen.Bar(65, 560, upper, true, false, startFree: true, endFree: false)
                    .Line(495, top, 110, 0, thick, 0, 0).Bar(50, 570, lower, false, true);
                return 615;

            case '0':
                pen.Arc(295, 350, 255, 362, 0, 360);
                return 590;
            case '1':
                pen.Stem(235).Line(120, 560, 235, top, thin, 0.6f, 0);
                return 390;
            case '2':
                pen.Curve(
                    (85, 530, thin * 1.9f), (130, 640, thin * 1.2f), (265, 674, thin), (400, 610, thick * 0.9f), (405, 470, thick),
                    (290, 290, thick * 0.85f), (85, 50, thin))
                    .Bar(45, 500, lower, false, true);
                return 545;
            case '3':
                pen.Curve(
                    (85, 560, thin * 1.8f), (150, 655, thin * 1.2f), (270, 672, thin), (385, 600, thick * 0.9f), (380, 450, thick * 0.9f),
                    (230, 375, thin * 0.9f))
                    .Curve(
                        (230, 385, thin * 0.9f), (395, 330, thick * 0.9f), (430, 195, thick), (370, 65, thick * 0.8f), (230, 22, thin),
                        (110, 55, thin * 1.2f), (60, 150, thin * 1.9f));
                return 540;
            case '4':
                pen.Line(395, top, 60, 190, slim, 0, 0).Bar(40, 540, 190, true, true).Line(405, 0, 405, top, thick, endFlare: 0);
                return 580;
            case '5':
                pen.Bar(120, 470, upper, true, false).Line(125, 370, 140, top, thin, 0, 0)
                    .Curve(
                        (115, 390, thin * 0.8f), (240, 428, thin), (385, 375, thick * 0.85f), (430, 225, thick), (370, 75, thick * 0.8f),
                        (230, 22, thin), (110, 55, thin * 1.2f), (65, 150, thin * 1.9f));
                return 540;
            case '6':
                pen.Arc(300, 215, 250, 227, 0, 360)
                    .Curve((112, 220, thick), (118, 400, thick * 0.95f), (230, 590, thick * 0.7f), (440, 680, thin * 1.2f));
                return 595;
            case '7':
                pen.Bar(50, 500, upper, true, false, startFree: true, endFree: false).Line(455, top, 190, 0, thick, 0, 0.3f);
                return 525;
            case '8':
                pen.Arc(290, 522, 205, 188, 0, 360).Arc(290, 200, 245, 212, 0, 360);
                return 580;
            case '9':
                pen.Arc(295, 485, 250, 227, 0, 360)
                    .Curve((483, 480, thick), (477, 300, thick * 0.95f), (365, 110, thick * 0.7f), (155, 20, thin * 1.2f));
                return 595;

            case '.':
                pen.Dot(105, 70, 78);
                return 210;
            case ',':
                pen.Dot(105, 70, 78).Line(150, 45, 70, -100, thin * 0.8f, 0, 0);
                return 210;
            case ':':
                pen.Dot(115, 90, 78).Dot(115, 430, 78);
                return 230;
            case '!':
                pen.Line(115, 225, 115, top, thick * 0.85f, 0, 0.7f).Dot(115, 70, 78);
                return 230;
            case '?':
                pen.Curve((70, 540, thin * 1.9f), (125, 645, thin * 1.2f), (240, 674, thin), (365, 610, thick * 0.9f), (360, 470, thick),
                    (255, 350, thick * 0.8f), (235, 220, thin)).Dot(235, 70, 78);
                return 460;
            case '\'':
                pen.Line(90, 470, 90, top, thin, 0, 0.7f);
                return 180;
            case '-':
                pen.Bar(55, 305, 290, false, false, endFree: false);
                return 360;
            case '/':
                pen.Line(40, -60, 330, top + 40, thin, 0, 0);
                return 370;
            case '+':
                pen.Bar(50, 430, 320, false, false, endFree: false).Line(240, 130, 240, 510, thin, 0, 0);
                return 480;
            case '&':
                pen.Arc(265, 530, 170, 180, 0, 360).Arc(265, 195, 230, 207, 60, 300).Line(190, 470, 610, 0, thick, 0)
                    .Line(375, 60, 560, 360, thin, 0, 0.8f);
                return 665;
            default:
                return null;
        }
    }
}
