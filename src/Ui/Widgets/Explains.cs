namespace Vellmarch.Ui.Widgets;

/// <summary>
/// Shows details of the widget on its object: a slip lies beside it while the pointer or the focus rests there, and stays after a press
/// with the right button or a long one. Every page explains things in this way.
/// </summary>
/// <example><code>new GoodsFrame { Parts = { new Explains(() =&gt; GoodsDetails.Of(Goods.Skill(skill))) } }</code></example>
public sealed class Explains(Func<GoodsDetails?> about) : Component
{
    private const float Rest = 0.55f, LongPressTime = 0.5f;

    private const float NotYet = float.NegativeInfinity;

    private float rested = NotYet;
    private bool wasTold;

    /// <summary>Opens a whole page about the subject, if there is one, after a right click or a long press.</summary>
    public Action? More { get; init; }

    protected override void OnCreated() => Object.Add(new LongPress { Seconds = LongPressTime, Held = Tell });

    protected override void OnDisabled() => (rested, wasTold) = (NotYet, false);

    protected override void OnUpdate()
    {
        if (!KeyFocus.IsAt(Object))
        {
            (rested, wasTold) = (NotYet, false);
            return;
        }
        if (Pointer.WentDown(PointerButton.Second))
        {
            Pointer.UseSecondClick();
            Tell();
        }
        // A press or a move of the pointer means that the player does not want to read, and a page may open under a pointer that rests.
        wasTold |= Pointer.IsDown();
        rested = Pointer.Movement == default ? rested + Clock.RealDelta : 0;
        if (wasTold || rested < Rest)
            return;
        wasTold = true;
        if (about() is { } details)
            DetailInfoPage.Open(Object.Get<Widget>()!, details, whilePointedAt: true);
    }

    /// <returns>Whether there was anything to tell.</returns>
    private bool Tell()
    {
        wasTold = true;
        if (More is not null)
            More();
        else if (about() is { } details)
            DetailInfoPage.Open(Object.Get<Widget>()!, details, whilePointedAt: false);
        else
            return false;
        return true;
    }
}
