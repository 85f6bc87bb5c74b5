/*
 * Ties a strip of toggles to pages and a mark. OnCreated groups the toggles, makes sure one is on
 * and subscribes to them; from then on the toggles hold the choice and _selected follows it. A
 * toggle going on raises Switched, which leads to Show: it swaps the pages, slides the new one in
 * and moves the mark. OnSelected is raised only after that, and not for silent changes.
 */
using System.Numerics;
using Engine.Tweens;

namespace Engine.UI;

/// <summary>A strip of toggles that shows the page of the one that is on. A mark slides along with the choice.</summary>
[Element("tabs")]
public sealed class Tabs : Component
{
    private const float PAGE_SHIFT = 90f;

    /// <summary>
    /// Stays -1 until OnCreated has run, and after it if there are no toggles; MoveMark then does
    /// nothing.
    /// </summary>
    private int _selected = -1;

    /// <summary>One for each toggle, in the same order.</summary>
    [Optional]
    public List<RectTransform> Pages { get; set; } = [];

    /// <summary>Lies below the toggle that is on.</summary>
    [Optional]
    public RectTransform? Mark { get; set; }

    [Optional]
    public UIEvent<int> OnSelected { get; set; } = new();

    public int Selected
    {
        get => _selected;
        // Goes through the toggle, so its group turns off the others and both handlers run.
        // Choosing the one that is already on does nothing.
        set => ToggleAt(value).IsOn = true;
    }

    private Toggle[] Toggles => GetComponentsInChildren<Toggle>(true);

    protected override void OnCreated()
    {
        var group = SceneObject.GetOrAddComponent<ToggleGroup>();
        var toggles = Toggles;
        foreach (var toggle in toggles) toggle.Group = group;
        // Happens before the handlers are attached, so the first choice raises no OnSelected and
        // slides no page.
        if (group.ActiveToggle == null && toggles.Length > 0) toggles[0].SetIsOnWithoutNotify(true);
        _selected = Array.FindIndex(toggles, toggle => toggle.IsOn);
        for (var i = 0; i < Pages.Count; i++) Pages[i].SceneObject.SetActive(i == _selected);
        for (var i = 0; i < toggles.Length; i++)
        {
            // The handlers need their own copy, since a for loop shares one i among all its
            // closures.
            var index = i;
            toggles[i].Switched += () =>
            {
                if (toggles[index].IsOn) Show(index);
            };
            toggles[i].OnValueChanged += isOn =>
            {
                if (isOn) OnSelected.Invoke(index);
            };
        }
    }

    /// <summary>Another one may have been chosen while the strip was hidden.</summary>
    protected override void OnEnabled()
    {
        // Before the start this is left to OnStarted.
        if (IsStarted) MoveMark(isAnimated: false);
    }

    protected internal override void OnStarted() => MoveMark(isAnimated: false);

    protected override void OnRectSizeChanged() => MoveMark(isAnimated: false);

    private Toggle ToggleAt(int index) => Toggles[index];

    private void Show(int index)
    {
        var former = _selected;
        _selected = index;
        for (var i = 0; i < Pages.Count; i++) Pages[i].SceneObject.SetActive(i == index);
        // Going from tab 2 to 0 shifts by -90, so the page comes from the left. A toggle without a
        // page still moves the mark.
        if (index < Pages.Count) SlideIn(Pages[index], index > former ? PAGE_SHIFT : -PAGE_SHIFT);
        MoveMark(isAnimated: true);
    }

    private static void SlideIn(RectTransform page, float shift)
    {
        var group = page.SceneObject.GetOrAddComponent<CanvasGroup>();
        var away = 1f;
        // Finishing a running slide first puts the page at its resting place. Otherwise the
        // offsets read next would include part of the old shift, and the page would end up
        // displaced.
        MotionRunner.KillAllOf(page, complete: true);
        var (min, max) = (page.OffsetMin, page.OffsetMax);
        // Puts the page aside and makes it transparent before the tween takes its first step.
        Move(1f);
        Tween.To(() => away, Move, 0f, Look.Current.GetNumber("usual")).For(page).InRealTime().With(Look.Current.GetEase("enter")).Play();

        void Move(float amount)
        {
            away = amount;
            group.Alpha = 1f - amount;
            (page.OffsetMin, page.OffsetMax) = (min + new Vector2(shift * amount, 0), max + new Vector2(shift * amount, 0));
        }
    }

    private void MoveMark(bool isAnimated)
    {
        if (Mark == null || _selected < 0 || !IsActiveAndEnabled) return;

        Mark.SlideTo((RectTransform)ToggleAt(_selected).Transform, isAnimated);
    }
}
